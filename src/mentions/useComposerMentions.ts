import { createStore, useStore } from 'zustand';
import { removeMention } from '@/core/mentions/composerMentions';
import type { MentionItem } from '@/core/mentions/types';

const store = createStore<MentionItem[]>(() => []);

/** The mentions that go with the open chat's next message. The chat screen resets them when another chat opens. */
export const composerMentions = {
  getMentions: (): MentionItem[] => store.getState(),
  handleRemoveMention: (id: string): void => store.setState((mentions) => removeMention(mentions, id), true),
  resetMentions: (mentions: MentionItem[] = []): void => store.setState(mentions, true),
};

/** The composer's mentions and their actions, for a view. */
export function useComposerMentions() {
  return { ...composerMentions, mentions: useStore(store) };
}
