import type { LegendListRef } from '@legendapp/list/react-native';
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useKeptReadingPlace } from './useKeptReadingPlace';

function renderAtEnd() {
  const state = { scroll: 500, scrollLength: 500, contentLength: 1000, start: 0, end: 0 };
  const scrollToOffset = vi.fn();
  const getState = () => ({ ...state, positionAtIndex: () => 0, sizeAtIndex: () => 1000 });
  const list = { current: { getState, scrollToOffset } as unknown as LegendListRef };
  const { notePlace, keepEndInView } = renderHook(() => useKeptReadingPlace(list)).result.current;
  notePlace();
  return { state, scrollToOffset, notePlace, keepEndInView };
}

test('the end stays in view while the keyboard rises, though each scroll is reported a step late', () => {
  const { state, scrollToOffset, notePlace, keepEndInView } = renderAtEnd();
  for (const height of [450, 400, 350]) {
    state.scrollLength = height;
    keepEndInView(height);
    state.scroll = 950 - height;
    notePlace();
  }
  expect(scrollToOffset).toHaveBeenLastCalledWith({ offset: 650, animated: false });
});

test('whoever scrolls up just after the composer has grown stays there when it grows again', () => {
  const { state, scrollToOffset, notePlace, keepEndInView } = renderAtEnd();
  keepEndInView(480);
  state.scroll = 300;
  notePlace();
  keepEndInView(460);
  expect(scrollToOffset).toHaveBeenCalledOnce();
});
