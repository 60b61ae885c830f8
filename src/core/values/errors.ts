import { isRecord, nonBlankText } from './narrow';

/** What to show a person for anything that was thrown. */
export function errorMessage(error: unknown, fallback: string): string {
  return (isRecord(error) ? nonBlankText(error.message) : undefined) ?? fallback;
}

export function isAbortError(error: unknown): boolean {
  return isRecord(error) && error.name === 'AbortError';
}
