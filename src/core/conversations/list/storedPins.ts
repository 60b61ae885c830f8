import type { PinnedItem, PinnedItemType } from '@/core/conversations/types';
import { asList, isRecord, nonBlankText } from '@/core/values/narrow';

const PIN_TYPES: readonly PinnedItemType[] = ['conversation', 'multimodel', 'team-member'];

function numberByPosition(pins: readonly PinnedItem[]): PinnedItem[] {
  return pins.map((pin, order) => ({ ...pin, order }));
}

/** Reads one stored pin; undefined when it is malformed. */
export function mapPinnedItemForList(item: unknown): PinnedItem | undefined {
  if (!isRecord(item)) return undefined;
  const { id, order, pinnedAt } = item;
  const type = PIN_TYPES.find((known) => known === item.type);
  if (typeof id !== 'string' || !id || !type || typeof order !== 'number' || Number.isNaN(order)) return undefined;
  return { id, type, order, pinnedAt: nonBlankText(pinnedAt) ?? new Date().toISOString() };
}

/** Reads the stored pins, without the malformed ones and with their orders as they are. */
export function mapPinnedItemsForList(items: unknown): PinnedItem[] {
  return asList(items).flatMap((item) => mapPinnedItemForList(item) ?? []);
}

/** The position in the list decides the stored order, not the old `order` values. */
export function serializePinnedItemsForStorage(items: unknown): PinnedItem[] {
  const trimmed = mapPinnedItemsForList(items).map((pin) => ({ ...pin, id: pin.id.trim() }));
  return numberByPosition(trimmed.filter((pin) => pin.id));
}

/** A new pin lands last, also when the conversation was pinned already. */
export function buildPinnedItemsAfterToggle(
  pinnedItems: readonly PinnedItem[] | null | undefined,
  conversationId: string,
  pinned: boolean,
): PinnedItem[] {
  const pins = (pinnedItems ?? []).filter((pin) => pin.type !== 'conversation' || pin.id !== conversationId);
  if (pinned) {
    pins.push({ id: conversationId, type: 'conversation', order: pins.length, pinnedAt: new Date().toISOString() });
  }
  return numberByPosition(pins);
}
