import type { ChatMessage } from '@/core/messages/types';

/** An answer whose media calls the app has replaced by markers. */
export type EditedAnswer = {
  nodeId: string | undefined;
  /** Its place in the list, by which it is known until the stored version brings its node id. */
  index: number;
  /** The model's text first, then each edit. The last one is shown. */
  versions: readonly string[];
};

// The text has to match too: a regenerated answer keeps the old node id until its stored version arrives.
function isOutdated(message: ChatMessage, position: number, { nodeId, index, versions }: EditedAnswer): boolean {
  const isSameAnswer = message.nodeId ? message.nodeId === nodeId : position === index;
  return isSameAnswer && message.content !== versions.at(-1) && versions.includes(message.content);
}

/** Lays the edits over a list that may be older than they are. Returns the same list when it has them all. */
export function withEditedAnswers(messages: ChatMessage[], edits: Record<string, EditedAnswer> = {}): ChatMessage[] {
  return Object.values(edits).reduce((list, edit) => {
    const outdated = list.find((message, position) => isOutdated(message, position, edit));
    const content = edit.versions.at(-1) ?? '';
    return outdated ? list.map((message) => (message === outdated ? { ...message, content } : message)) : list;
  }, messages);
}
