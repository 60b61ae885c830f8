/** One chat's text may change in two places at once: in two browser tabs, or in the composer while its draft loads. */
import { joinDraftTexts, withoutSentText } from '@/core/chat-turn/composerTexts';
import type { MentionItem } from '@/core/mentions/types';
import { fileContentName } from '@/core/uploads/fileContent';
import { insertInOrder } from '@/core/values/insertInOrder';
import { withTextChange } from './draftTexts';
import type { ComposerDraftInput } from './types';

function withListChange<Item>(list: Item[], from: Item[], to: Item[], nameOf: (item: Item) => string): Item[] {
  const missingIn = (others: Item[]) => {
    const names = new Set(others.map(nameOf));
    return (item: Item) => !names.has(nameOf(item));
  };
  const removed = from.filter(missingIn(to));
  const added = to.filter(missingIn(from)).filter(missingIn(list));
  // A file may be ready after those that were picked later.
  const order = to.map(nameOf);
  return insertInOrder(list.filter(missingIn(removed)), added, (item) => order.indexOf(nameOf(item)));
}

const mentionName = ({ id, namespace, title }: MentionItem) => JSON.stringify([id, namespace, title]);

/**
 * Repeats in `content` the change that another copy of it went through, `from` one state `to` another. Where both
 * have changed, both texts are kept.
 */
export function withChange<Content extends ComposerDraftInput>(
  content: Content,
  { from, to }: { from: ComposerDraftInput; to: ComposerDraftInput },
): Content {
  return {
    ...content,
    text: withTextChange(content.text, from.text, to.text),
    mentions: withListChange(content.mentions, from.mentions, to.mentions, mentionName),
    fileContents: withListChange(content.fileContents, from.fileContents, to.fileContents, fileContentName),
    pendingUploadFileNames: to.pendingUploadFileNames,
    edit: from.edit?.text === to.edit?.text ? content.edit : to.edit,
  };
}

/** Makes an unfinished edit an ordinary text, for a draft that no longer has the edited message. */
export function withEditAsText<Content extends ComposerDraftInput>(draft: Content): Content {
  return draft.edit ? { ...draft, text: joinDraftTexts(draft.text, draft.edit.text), edit: undefined } : draft;
}

/** What remains of a draft after a message, or an edit of one, went out. */
export function withoutSentContent<Content extends ComposerDraftInput>(
  draft: Content,
  { text, mentions = [], fileContents = [] }: Partial<ComposerDraftInput> & { text: string },
): Content {
  const isEdit = draft.edit?.text.trim() === text;
  return {
    ...withChange(draft, {
      from: { text: '', mentions, fileContents },
      to: { text: '', mentions: [], fileContents: [] },
    }),
    text: isEdit ? draft.text : withoutSentText(draft.text, text),
    edit: isEdit ? undefined : draft.edit,
  };
}
