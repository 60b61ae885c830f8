import { AutoModelVirtual } from '@/core/models/autoModel';
import type { Conversation, PinnedItem } from './types';

/** A stored conversation without messages, titled like its id. */
export function chat(id: string, fields: Partial<Conversation> = {}): Conversation {
  return {
    id,
    title: id,
    messages: [],
    model: AutoModelVirtual,
    prompt: '',
    temperature: 1,
    folderId: null,
    owner: '',
    pseudonymization: false,
    encryption: true,
    saved: true,
    plugins: [],
    creation_timestamp: '2026-01-01T00:00:00.000Z',
    last_modified_timestamp: '2026-01-01T00:00:00.000Z',
    ...fields,
  };
}

export function pin(id: string, order: number, type: PinnedItem['type'] = 'conversation'): PinnedItem {
  return { id, type, order, pinnedAt: '2026-01-01T00:00:00.000Z' };
}

export const idsOf = (rows: readonly { id: string }[]) => rows.map(({ id }) => id);
