import { isAbortError } from '@/core/values/errors';
import type { Audio } from './audio';
import { PlaybackError } from './PlaybackError';

export const audio: Audio = {
  async createPlayer(listener) {
    const element = document.createElement('audio');
    element.addEventListener('timeupdate', () => listener.onTime(element.currentTime));
    // These events come a task late, and the element may have been started or stopped since, so this asks the element.
    // At a clip's end, "pause" comes too.
    const reportPlaying = () => element.ended || listener.onPlayingChange(!element.paused);
    element.addEventListener('play', reportPlaying);
    element.addEventListener('pause', reportPlaying);
    element.addEventListener('ended', () => listener.onEnd());
    // A failure before the first sound rejects `play` instead.
    element.addEventListener('error', () => {
      if (element.played.length > 0) listener.onFailure();
    });
    document.body.append(element);
    // WebKit lets an element sound long after a tap only if it was loaded, even empty, within one.
    element.load();

    return {
      replace: (uri) => void (element.src = uri),
      seekTo: async (seconds) => void (element.currentTime = seconds),
      play: () =>
        new Promise<void>((resolve, reject) => {
          // If a file's header is valid but its content isn't, the browser's promise stays pending.
          const fail = () => reject(new PlaybackError('unplayable'));
          element.addEventListener('error', fail);
          element
            .play()
            .then(resolve, (error: unknown) => {
              if (isAbortError(error)) resolve();
              else if (error instanceof Error && error.name === 'NotAllowedError') reject(new PlaybackError('refused'));
              else fail();
            })
            .finally(() => element.removeEventListener('error', fail));
        }),
      pause: () => element.pause(),
      remove: () => element.remove(),
      isPlaying: () => !element.paused && !element.ended,
    };
  },
};
