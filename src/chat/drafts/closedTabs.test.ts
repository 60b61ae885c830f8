import { expect, test, vi } from 'vitest';
import { composerText } from '@/chat/state/visit';
import { saveComposerDraft } from '@/state/drafts/composerDrafts';
import { useConversationNavigation as navigation } from '@/state/useConversationNavigation';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';

vi.mock('expo-router', () => ({ router: { navigate: () => undefined } }));

test('an unused new chat shows what a closed tab has left, and keeps it beside what another one leaves', async () => {
  const { pass } = await openChatScreenOnFakeClock();
  for (const tab of ['2', '1']) {
    await saveComposerDraft(`__draft__.${tab}`, `Left in tab ${tab}`);
    void navigation().openNewChat();
    await pass(1000);
    expect(composerText()).toBe('Left in tab 2');
  }
});
