import { resolveSessionUiFlags, type TtsSessionStatus } from '@/core/speech/speechSession';

export function hasTtsCacheEntry(index: ReadonlyMap<string, string>, cacheKey: string): boolean {
  return Boolean(index.get(cacheKey));
}

export type MessageTtsState = ReturnType<typeof resolveSessionUiFlags> & { activeMessageId?: string };

export function resolveMessageTtsStateFromSession(trackId: string, status: TtsSessionStatus): MessageTtsState {
  return { activeMessageId: status === 'idle' ? undefined : trackId, ...resolveSessionUiFlags(status) };
}
