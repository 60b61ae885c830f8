import type { MediaRunType } from '@/core/media/mediaTypes';
import type { UnknownRecord } from '@/core/values/narrow';
import { mediaRunKey } from './mediaRun';

export const RETRY_PARAMS_MAX_ENTRIES = 25;

export type RetryParamsStore = {
  remember: (type: MediaRunType, id: string, body: UnknownRecord) => void;
  get: (type: MediaRunType, id: string) => UnknownRecord | undefined;
  size: () => number;
};

/** The bodies that started the latest runs, for posting again. When it is full, the least recently used goes. */
export function createRetryParamsStore(capacity = RETRY_PARAMS_MAX_ENTRIES): RetryParamsStore {
  const bodies = new Map<string, UnknownRecord>();

  function remember(type: MediaRunType, id: string, body: UnknownRecord): void {
    const key = mediaRunKey({ type, id });
    bodies.delete(key);
    bodies.set(key, body);
    const [oldest] = bodies.keys();
    if (oldest !== undefined && bodies.size > capacity) bodies.delete(oldest);
  }

  function get(type: MediaRunType, id: string): UnknownRecord | undefined {
    const body = bodies.get(mediaRunKey({ type, id }));
    if (body) remember(type, id, body);
    return body;
  }

  return { remember, get, size: () => bodies.size };
}
