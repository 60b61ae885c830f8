import { createStore, useStore } from 'zustand';
import { addMention, removeMention } from '@/core/mentions/composerMentions';
import type { MentionItem } from '@/core/mentions/types';

export const composerMentionsStore = createStore<MentionItem[]>(() => []);

/** The mentions that go with the open chat's next message. The chat screen resets them when another chat opens. */
export const composerMentions = {
  getMentions: (): MentionItem[] => composerMentionsStore.getState(),
  addMention: (mention: MentionItem): void =>
    composerMentionsStore.setState((mentions) => addMention(mentions, mention), true),
  /** Puts mentions that come back from a draft or a message before those picked meanwhile, each once. */
  restoreMentions: (restored: readonly MentionItem[]): void =>
    composerMentionsStore.setState((picked) => [...restored, ...picked].reduce(addMention, []), true),
  handleRemoveMention: (id: string): void =>
    composerMentionsStore.setState((mentions) => removeMention(mentions, id), true),
  resetMentions: (mentions: MentionItem[] = []): void => composerMentionsStore.setState(mentions, true),
};

/** The composer's mentions and their actions, for a view. */
export function useComposerMentions() {
  return { ...composerMentions, mentions: useStore(composerMentionsStore) };
}
