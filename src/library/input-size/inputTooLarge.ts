export const INPUT_TOO_LARGE_ERROR_CODE = 'INPUT_TOO_LARGE';

/** How providers word an input that no retry can get through. */
export const DETERMINISTIC_INPUT_TOO_LARGE_PHRASES: readonly string[] = [
  'request too large',
  'context_length_exceeded',
  'string_above_max_length',
  'context length exceeded',
  'maximum context length',
  'prompt is too long',
  'prompt too long',
  'input is too long',
  'too many tokens',
  'exceeds the context',
  'payload too large',
  'body too large',
  'message is too long',
  'string too long',
];

/** Real provider errors that the signal test must recognise. */
export const DETERMINISTIC_INPUT_TOO_LARGE_TEST_VECTORS: readonly string[] = [
  'Request too large for gpt-5.5 in organization',
  'context_length_exceeded',
  'This prompt is too long for the model',
  'string_above_max_length',
];

export function isDeterministicInputTooLargeSignal(text: unknown): boolean {
  if (typeof text !== 'string') return false;
  const lowerCase = text.toLowerCase();
  return DETERMINISTIC_INPUT_TOO_LARGE_PHRASES.some((phrase) => lowerCase.includes(phrase));
}

/** Looks at every text of an error payload, at any depth. */
export function isDeterministicInputTooLargePayload(payload: unknown): boolean {
  // A set visits what is added while it is walked, and each value once: errors may refer to themselves.
  const values = new Set([payload]);
  for (const value of values) {
    if (isDeterministicInputTooLargeSignal(value)) return true;
    if (typeof value === 'object' && value !== null) {
      for (const child of Object.values(value)) values.add(child);
    }
  }
  return false;
}
