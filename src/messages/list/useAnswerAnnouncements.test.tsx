import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import { fakeAnnouncer } from '@/platform/announcer/announcer.fake';
import { useAnswerAnnouncements } from './useAnswerAnnouncements';

const asked = [user('q1'), answer('a1', { durableStreamingStatus: 'interrupted' }), user('q2')];

test.each([
  ['finished', [answer('a2')], ['Answer started', 'Answer finished']],
  ['stopped', [answer('a2', { durableStreamingStatus: 'interrupted' })], ['Answer started', 'Answer stopped']],
  ['failed', [], ['Answer started']],
  ['broke off', [answer('a2')], ['Answer started'], true],
])('an answer that %s is announced once at its start, and how it ended', (_name, end, announced, hasFailed = false) => {
  const { rerender } = renderHook((props) => useAnswerAnnouncements(...props), {
    initialProps: [false, asked, false] as Parameters<typeof useAnswerAnnouncements>,
  });
  for (const isStreaming of [false, true, true]) rerender([isStreaming, [...asked], false]);
  for (const isStreaming of [false, false]) rerender([isStreaming, [...asked, ...end], hasFailed]);
  expect(fakeAnnouncer.announced).toEqual(announced);
});
