import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import type { MentionInputValue } from '@/core/mentions/types';

export function createEmptyMentionInputValue(): MentionInputValue {
  return createMentionInputValueFromText('');
}

const STRUCTURAL_SEGMENT_TYPES = ['mention', 'pasted_content', 'command'];

/** Whether the value holds anything besides text. Stored drafts may lack any of the lists. */
export function mentionInputHasStructuralInline(value: Partial<MentionInputValue>): boolean {
  return (
    [value.mentions, value.pastedContentChips, value.commandChips].some((list) => Boolean(list?.length)) ||
    (value.segments ?? []).some((segment) => STRUCTURAL_SEGMENT_TYPES.includes(segment.type))
  );
}

export function isMentionInputComposerEmpty(value: Partial<MentionInputValue>): boolean {
  return !mentionInputHasStructuralInline(value) && !value.plainText?.trim();
}
