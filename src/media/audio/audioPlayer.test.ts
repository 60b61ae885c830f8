import { beforeEach, expect, test, vi } from 'vitest';
import { decidePlaybackAdvance } from '@/core/media/files/playbackAdvance';
import { fakeAudio } from '@/platform/audio/audio.fake';
import {
  getActiveAudioUrl,
  isNativePlayerPlaying,
  playAudioUrl,
  setAudioPlaybackEndCallback,
  setPlaybackAdvancePolicy,
  stopActiveAudio,
} from './audioPlayer';
import { createAudioTransport } from './createAudioTransport';

beforeEach(stopActiveAudio);

// This test comes first: the player is created only once.
test('a player that cannot be created fails all plays that wait for it, and the next play tries again', async () => {
  fakeAudio.creationFails = true;
  const outcomes = await Promise.allSettled([playAudioUrl('a'), playAudioUrl('b')]);
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  fakeAudio.creationFails = false;
  await playAudioUrl('a');
  expect(fakeAudio.sounding()).toBe('a');
});

test('a failed start forgets its clip, so that the next play loads it again', async () => {
  fakeAudio.playFailure = new Error('Broken');
  await expect(playAudioUrl('a')).rejects.toThrow('Broken');
  expect([getActiveAudioUrl(), isNativePlayerPlaying()]).toEqual([undefined, false]);
});

test('a play that is superseded during its seek leaves the newer clip sounding', async () => {
  const seek = Promise.withResolvers<void>();
  fakeAudio.delay = () => seek.promise;
  const older = playAudioUrl('a', { startAtSeconds: 5 });
  await expect.poll(() => fakeAudio.seconds).toBe(5);
  fakeAudio.delay = () => undefined;
  await playAudioUrl('b');
  seek.resolve();
  expect([await older, fakeAudio.sounding()]).toEqual([undefined, 'b']);
});

test('the end of a clip goes to the advance policy, else to the end callback', async () => {
  const [onEnd, onAction] = [vi.fn(), vi.fn()];
  const state = { currentIndex: 0, listLength: 1, repeatMode: 'one', autoplay: false } as const;
  setAudioPlaybackEndCallback(onEnd);
  setPlaybackAdvancePolicy({ getState: () => state, onAction });
  await playAudioUrl('a');
  fakeAudio.endClip();
  await expect.poll(() => fakeAudio.sounding()).toBe('a');

  setPlaybackAdvancePolicy(undefined);
  fakeAudio.endClip();
  expect([onAction.mock.calls, onEnd.mock.calls.length, getActiveAudioUrl()]).toEqual([[['replay']], 1, undefined]);
});

test.each([
  [0, 0, 'all', 'stop'],
  [-1, 3, 'all', 'wrap'],
  [2, 3, 'off', 'stop'],
  [0, 3, 'off', 'advance'],
] as const)('after clip %i of %i with repeat %s comes %s', (currentIndex, listLength, repeatMode, action) => {
  expect(decidePlaybackAdvance({ currentIndex, listLength, repeatMode, autoplay: true })).toBe(action);
});

test("a card that has gone stops nobody else's clip, and starts none", async () => {
  const card = createAudioTransport();
  const unmount = card.mount();
  await card.play('a');
  await playAudioUrl('b');
  unmount();
  await card.play('a');
  expect(fakeAudio.sounding()).toBe('b');
});
