export const DEFAULT_SEND_DEBOUNCE_MS = 2000;

export type SendAttempt = { content: string; timestamp: number };

export function buildSendSignature(text: string, ids: readonly string[] = []): string {
  return `${text.trim()}::${[...ids].sort().join('|')}`;
}

export function shouldBlockDuplicateSend(
  lastAttempt: SendAttempt | null | undefined,
  text: string,
  now = Date.now(),
  windowMs = DEFAULT_SEND_DEBOUNCE_MS,
): boolean {
  return !!lastAttempt && now - lastAttempt.timestamp <= windowMs && lastAttempt.content === text.trim();
}

export function recordSendAttempt<Key>(
  attempts: Map<Key, SendAttempt>,
  key: Key,
  text: string,
  timestamp = Date.now(),
): void {
  attempts.set(key, { content: text.trim(), timestamp });
}
