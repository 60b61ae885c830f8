import type { ChatMessage } from '@/core/messages/types';
import { asList, asText, isRecord } from '@/core/values/narrow';
import { createMentionInputValueFromText } from './mentionInputValue';
import { serializeMentionPlainText } from './serializeMentionPlainText';
import type { MentionInputValue, MentionItem } from './types';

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
  const mentions = asList(draft.mentions).filter(isStoredMention);
  return { text: mentions.reduce(withoutPlainForm, asText(draft.promptText) ?? '').trim(), mentions };
}
