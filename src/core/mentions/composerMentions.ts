import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText, isRecord } from '@/core/values/narrow';
import { createMentionInputValueFromText } from './mentionInputValue';
import { serializeMentionPlainText } from './serializeMentionPlainText';
import type { MentionInputValue, MentionItem } from './types';

/** For a page or a folder, `sourceId` names only the source that it is in. */
const IDENTIFYING_FIELDS = ['sourceId', 'entryId', 'folderPath'];

function isSameMention(a: MentionItem, b: MentionItem): boolean {
  return (
    a.namespace === b.namespace &&
    a.title === b.title &&
    IDENTIFYING_FIELDS.every((field) => asRecord(a.data)?.[field] === asRecord(b.data)?.[field])
  );
}

/** Picking the same thing twice adds it once. */
export function addMention(mentions: MentionItem[], mention: MentionItem): MentionItem[] {
  return mentions.some((other) => isSameMention(other, mention)) ? mentions : [...mentions, mention];
}

export function removeMention(mentions: MentionItem[], id: string): MentionItem[] {
  const rest = mentions.filter((mention) => mention.id !== id);
  return rest.length === mentions.length ? mentions : rest;
}

/** A message's text begins with the plain forms of its mentions and ends with what was typed. */
export function buildMentionInputValue(text: string, mentions: MentionItem[]): MentionInputValue {
  return {
    plainText: [...mentions.map(serializeMentionPlainText), text].filter(Boolean).join(' '),
    segments: [
      ...mentions.map((mention) => ({ type: 'mention' as const, text: '', mention })),
      ...createMentionInputValueFromText(text).segments,
    ],
    mentions,
  };
}

export function attachMentionsToMessage(message: ChatMessage, mentions: MentionItem[]): ChatMessage {
  return mentions.length > 0 ? { ...message, mentions: [...mentions] } : message;
}

function isStoredMention(value: unknown): value is MentionItem {
  return isRecord(value) && typeof value.title === 'string';
}

/** Other clients store mentions too: an entry that can't be shown as a chip is left out. */
export function readStoredMentions(stored: unknown): MentionItem[] {
  return asList(stored).filter(isStoredMention);
}

function withoutPlainForm(text: string, mention: MentionItem): string {
  const plainForm = serializeMentionPlainText(mention);
  const start = text.indexOf(plainForm);
  if (start < 0) return text;
  const before = text.slice(0, start);
  const after = text.slice(start + plainForm.length);
  return before + (before.endsWith(' ') && after.startsWith(' ') ? after.slice(1) : after);
}

/** Undoes `buildMentionInputValue` for a stored draft, in which other clients may put a mention anywhere. */
export function mentionStateFromDraft(draft: { promptText?: unknown; mentions?: unknown }): {
  text: string;
  mentions: MentionItem[];
} {
  const mentions = readStoredMentions(draft.mentions);
  return { text: mentions.reduce(withoutPlainForm, asText(draft.promptText) ?? '').trim(), mentions };
}
