import { expect, test } from 'vitest';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';

test('empty lines stay in the composer, since a text may begin with them', async () => {
  const { pass } = await openChatScreenOnFakeClock();
  for (const text of ['\n', '\n\n', '\n\n\n']) {
    changeComposerText(text);
    await pass(1000);
    expect(composerText()).toBe(text);
  }
});
