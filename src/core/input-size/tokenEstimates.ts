export const CHARS_PER_TOKEN_ESTIMATE = 4;

export function estimateTokensFromChars(count: number): number {
  return Number.isFinite(count) && count > 0 ? Math.ceil(count / CHARS_PER_TOKEN_ESTIMATE) : 0;
}

export function estimateTokensFromText(text: string | null | undefined): number {
  return estimateTokensFromChars(text?.length ?? 0);
}
