import fc from 'fast-check';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import type { ChatMessage } from '@/core/messages/types';
import { buildMessageTtsCacheKey, cacheKeyToSafeFileName } from '@/core/speech/speechKeys';
import { stopActiveAudio } from '@/media/audio/audioPlayer';
import { createAudioTransport } from '@/media/audio/createAudioTransport';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeAudio } from '@/platform/audio/audio.fake';
import { PlaybackError } from '@/platform/audio/PlaybackError';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { fakeFileSharing } from '@/platform/files/fileSharing.fake';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { stopListening, togglePlayback, useTtsSession } from './speechPlayback';
import { hasCachedMp3ForMessage, shareMessageMp3 } from './speechSharing';
import { getTtsFileCacheMap } from './ttsFileCache';
import { watchSpeech } from './watchSpeech';

const answer = (content: string, nodeId?: string): ChatMessage => ({ role: 'assistant', content, nodeId });
const HELLO = answer('Hello', 'k42');
const status = () => useTtsSession.getState().status;
const files = () => fakeCacheFiles.namesIn('tts');
const onError = vi.fn();
const listen = (message: ChatMessage) => togglePlayback(message, 0, onError);

const speakingPortal = (session: unknown = { stream_url: '/mp3' }) =>
  stubEndpoints({ 'POST /api/tts/stream': () => session, 'GET /mp3': () => new Response('mp3') });

afterEach(async () => {
  onError.mockClear();
  await runSessionEndCleanups();
});

test('the five newest files are kept, and play again without a request', async () => {
  const sent = speakingPortal();
  for (const text of ['1', '2', '3', '4', '5', '1', '6', '1']) await listen(answer(text, text));
  expect(files().map((name) => name[5])).toEqual(['1', '3', '4', '5', '6']);
  expect([sent.length, status()]).toEqual([12, 'playing']);
  expect(cacheKeyToSafeFileName(buildMessageTtsCacheKey(HELLO, 0, 'nova', 'gpt-4o-mini-tts', 1))).toBe(
    'node-k42-Hello__5_nova_gpt-4o-mini-tts_1.0.mp3',
  );
});

test.each([
  ['an answer without an address', () => speakingPortal({}), 'Failed to generate speech'],
  ['a full disk', () => (fakeCacheFiles.diskFull = true), 'No space left on device'],
  [
    'a file that is no audio',
    () => (fakeAudio.playFailure = new PlaybackError('unplayable')),
    'Failed to generate speech',
  ],
])('%s ends in a notice and leaves no file', async (_, breakSomething, notice) => {
  speakingPortal();
  breakSomething();
  await listen(HELLO);
  expect([onError.mock.calls, status(), files(), getTtsFileCacheMap().size]).toEqual([[[notice]], 'idle', [], 0]);
});

test('speech that began before the answer had its node id can be shared for that answer only', async () => {
  speakingPortal();
  await listen(answer('Hello'));
  expect([hasCachedMp3ForMessage(HELLO, 0), hasCachedMp3ForMessage(answer('Other', 'k1'), 1)]).toEqual([true, false]);
});

test('opening the share sheet ends the speech, but its file stays until the app is left again', async () => {
  speakingPortal();
  onTestFinished(watchSpeech());
  await listen(HELLO);
  fakeFileSharing.whileOpen = () => fakeAppState.change('background');
  await shareMessageMp3(HELLO, 0, onError);
  expect(fakeFileSharing.shared).toMatchObject([{ dialogTitle: 'assistant-response-k42.mp3', content: { length: 3 } }]);
  expect([status(), fakeAudio.sounding()]).toEqual(['idle', undefined]);
  fakeAppState.change('background');
  expect(files()).toEqual([]);
});

test('opening another chat ends the speech', async () => {
  speakingPortal();
  onTestFinished(watchSpeech());
  await listen(HELLO);
  useAppStore.getState().setActiveConversationId('other');
  expect([status(), fakeAudio.sounding()]).toEqual(['idle', undefined]);
});

test('whatever is pressed in whatever order, the one that shows "playing" is the one that sounds', async () => {
  speakingPortal();
  // Two of the cards hold the same track.
  const cards = ['a', 'b', 'a'].map((uri) => ({ uri, ...createAudioTransport() }));
  for (const card of cards) onTestFinished(card.mount());
  const nextTask = () => new Promise(setImmediate);
  fakeAudio.delay = nextTask;
  const pressCard = ({ store, play, toggle, uri }: (typeof cards)[number]) =>
    store.getState().status === 'idle' ? play(uri) : toggle();
  const actions = [
    ...cards.flatMap((card) => [() => pressCard(card), card.stop]),
    () => listen(HELLO),
    () => listen(HELLO),
    stopListening,
    stopActiveAudio,
    () => fakeAudio.endClip(),
    () => fakeAudio.pressMediaKey(),
  ];
  const step = fc.record({ action: fc.nat(actions.length - 1), tasksToWait: fc.nat(2) });

  await fc.assert(
    fc.asyncProperty(fc.array(step, { maxLength: 12 }), async (steps) => {
      await runSessionEndCleanups();
      const underWay: unknown[] = [];
      for (const { action, tasksToWait } of steps) {
        underWay.push(actions[action]!());
        for (let task = 0; task < tasksToWait; task++) await nextTask();
      }
      await Promise.all(underWay);
      const shownAsPlaying = [
        ...cards.flatMap(({ store, uri }) => (store.getState().status === 'playing' ? uri : [])),
        ...(status() === 'playing' ? getTtsFileCacheMap().values() : []),
      ];
      expect(shownAsPlaying).toEqual(fakeAudio.playing ? [fakeAudio.loaded] : []);
    }),
    { seed: 20_261_226, numRuns: 1500 },
  );
});
