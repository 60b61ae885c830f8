import type { LegendListRef } from '@legendapp/list/react-native';
import { expect, test } from 'vitest';
import { buildMessageRows } from '@/core/message-list/buildMessageRows';
import { getAnswerRoom } from '@/core/message-list/scrollRules';
import { wait } from '@/platform/wait';
import { spacing } from '@/theme/scales';
import { createListScrolling } from './listScrolling';

/** A list of one long row, in a phone 500 points high. */
function openAtEnd(isStreaming = false) {
  const state = { scroll: 500, scrollLength: 500, contentLength: 1000, data: [{ key: 'a' }], sizes: new Map() };
  const list = {
    getNativeScrollRef: () => null,
    getState: () => ({
      ...state,
      indexByKey: (key: string) => (key === 'a' ? 0 : undefined),
      positionByKey: () => 0,
      listen: () => () => {},
    }),
    anchorVisibleContent: () => ({ key: 'a', offset: state.scroll }),
    scrollToKey: async ({ viewOffset }: { viewOffset: number }) => void (state.scroll = spacing.md - viewOffset),
  };
  const { listProps, answerRoom, handle, update } = createListScrolling({ rows: [], isStreaming, isPlaced: true });
  listProps.ref(list as unknown as LegendListRef);

  const tell = (size: { width: number; height: number }) => ({
    nativeEvent: { layout: size, layoutMeasurement: size },
  });
  const resize = (height: number, width = 390) => {
    state.scrollLength = height;
    listProps.onLayout(tell({ width, height }) as never);
  };
  const scroll = (height: number) => listProps.onScroll(tell({ width: 390, height }) as never);
  resize(500);
  return { state, answerRoom, handle, update, resize, scroll, rest: () => wait(150) };
}

test('the end stays in view while the keyboard rises, though each scroll is reported a step late', async () => {
  const { state, resize, scroll, rest } = openAtEnd();
  for (const height of [450, 400, 350]) {
    resize(height);
    scroll(height + 50);
  }
  await Promise.resolve();
  expect(state.scroll).toBe(650);
  await rest();
  expect(state.scroll).toBe(650);
});

test('whoever scrolls up after the composer has grown stays there when it grows again', async () => {
  const { state, resize, scroll, rest } = openAtEnd();
  resize(480);
  await rest();
  state.scroll = 300;
  scroll(480);
  resize(460);
  await rest();
  expect(state.scroll).toBe(300);
});

test('an answer gets the room of a higher list, even after reasoning that has grown out of view', async () => {
  const { state, answerRoom, resize, scroll, rest } = openAtEnd(true);
  resize(300);
  await rest();
  state.contentLength = 2000;
  scroll(300);
  resize(500);
  expect(answerRoom.getState()).toBe(getAnswerRoom(500));
});

test('a question that is refused at once stays in view above the error', async () => {
  const { state, update, resize, rest } = openAtEnd(true);
  const messages = [{ role: 'user', content: 'Hi' } as const, { role: 'assistant', content: '' } as const];
  const rows = buildMessageRows({ messages, isStreaming: true });
  update({ rows, isStreaming: true, isPlaced: true });
  update({ rows: rows.slice(0, 1), isStreaming: false, isPlaced: true });
  resize(440);
  await rest();
  expect(state.scroll).toBe(560);
});

test('whoever asks for the latest message right after the window got narrower is led there', async () => {
  const { state, handle, resize, scroll, rest } = openAtEnd();
  await rest();
  state.scroll = 100;
  scroll(500);
  resize(500, 300);
  handle.scrollToEnd();
  await rest();
  expect(state.scroll).toBe(500);
});
