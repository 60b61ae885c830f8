import { useMemo, useState } from 'react';
import { createStore, useStore } from 'zustand';
import { removeMention } from '@/core/mentions/composerMentions';
import type { MentionItem } from '@/core/mentions/types';

function createMentionList() {
  const store = createStore<MentionItem[]>(() => []);
  const actions = {
    /** The list as it is now, also before it has been drawn. */
    getMentions: (): MentionItem[] => store.getState(),
    handleRemoveMention: (id: string): void => store.setState((mentions) => removeMention(mentions, id), true),
    resetMentions: (mentions: MentionItem[] = []): void => store.setState(mentions, true),
  };
  return { store, actions };
}

/** The mentions that go with the next message. Its functions never change their identity. */
export function useComposerMentions() {
  const [{ store, actions }] = useState(createMentionList);
  const mentions = useStore(store);
  return useMemo(() => ({ ...actions, mentions }), [actions, mentions]);
}
