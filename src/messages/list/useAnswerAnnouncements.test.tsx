import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fakeAnnouncer } from '@/platform/announcer/announcer.fake';
import { useAnswerAnnouncements } from './useAnswerAnnouncements';

test('an answer is announced once at its start and once at its end; a quiet chat says nothing', () => {
  const { rerender } = renderHook(useAnswerAnnouncements, { initialProps: false });
  for (const isStreaming of [false, true, true, false, false]) rerender(isStreaming);
  expect(fakeAnnouncer.announced).toEqual(['Answer started', 'Answer finished']);
});
