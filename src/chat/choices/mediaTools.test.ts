import { expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery, publicConfigQuery } from '@/api/sharedQueries';
import { entryOf } from '@/chat/state/chatEntries';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { eventually, openChatScreen } from '@/testing/openChatScreen';
import { displayedToolIds, handleToggleMediaTool } from './mediaTools';

const [IMAGE, MUSIC, VIDEO] = ['generate_image', 'generate_music', 'generate_video'] as const;

async function openWithMediaStudio() {
  const screen = await openChatScreen();
  queryClient.setQueryData(publicConfigQuery.queryKey, (config) => ({ ...config, imageStudio: { enabled: true } }));
  return screen;
}

test('switches made during a turn show at once, outlast a read, and are written after its answer', async () => {
  const { control, a, b, open, send, stored } = await openWithMediaStudio();
  control.scriptAnswer({ text: 'A3', holdAfter: 1 });
  await open(a);
  await send('a3');
  const first = handleToggleMediaTool(MUSIC);
  await queryClient.refetchQueries(conversationQuery(a));
  const second = handleToggleMediaTool(VIDEO);
  expect([displayedToolIds(a), control.requests({ method: 'PUT' })]).toEqual([[IMAGE, MUSIC, VIDEO], []]);

  await open(b);
  control.releaseAnswers();
  await Promise.all([first, second]);
  expect([displayedToolIds(a), displayedToolIds(b), entryOf(a)]).toEqual([[IMAGE, MUSIC, VIDEO], [IMAGE], undefined]);
  await open(a);
  expect([displayedToolIds(a), stored(a).at(-1)]).toEqual([[IMAGE, MUSIC, VIDEO], 'A3']);
});

test('a send waits for the write under way, which would erase its question', async () => {
  const { control, a, open, send, atRest, stored } = await openWithMediaStudio();
  control.scriptAnswer({ text: 'A3' });
  control.addFault({ method: 'PUT', path: '/api/storage', delayMs: 400 });
  await open(a);
  const toggling = handleToggleMediaTool(MUSIC);
  await eventually(() => expect(control.requests({ method: 'PUT' })).toHaveLength(1));
  await Promise.all([send('a3'), toggling]);
  await atRest(a);
  expect(stored(a).slice(4)).toEqual(['a3', 'A3']);
});

test('a refused switch goes back and says why, until the next one', async () => {
  const { control, a, open } = await openWithMediaStudio();
  await open(a);
  setScreenState({ sheet: 'tools' });
  control.switchOn('dialog-put-500', 1);
  await handleToggleMediaTool(IMAGE);
  expect([displayedToolIds(a), screenState().mediaToolError]).toEqual([[IMAGE], expect.stringContaining('busy')]);
  await handleToggleMediaTool(IMAGE);
  expect([displayedToolIds(a), screenState().mediaToolError]).toEqual([[], null]);
});

test.each(['stays open', 'is left'])('a new chat that %s after the tap stores its staged switches', async (what) => {
  const { control, b, send, switchTo, stored, chatRequests } = await openWithMediaStudio();
  control.scriptAnswer({ text: 'Hi' });
  await handleToggleMediaTool(MUSIC);
  expect([displayedToolIds(null), control.listConversations().length]).toEqual([[IMAGE, MUSIC], 2]);
  const sending = send('Hello');
  if (what === 'is left') {
    switchTo(b);
    switchTo(null);
    expect(displayedToolIds(null)).toEqual([IMAGE, MUSIC]);
    switchTo(b);
  }
  await sending;

  const created = () => control.listConversations().find((chat) => chat.media_generation_tools);
  await eventually(() => expect(created()?.media_generation_tools).toEqual([IMAGE, MUSIC]));
  expect(stored(created()!.id)).toEqual(['Hello', 'Hi']);
  expect(chatRequests()).toMatchObject([{ effectiveToolChannels: { mediaToolIds: [IMAGE, MUSIC] } }]);
  switchTo(null);
  expect(displayedToolIds(null)).toEqual([IMAGE]);
});
