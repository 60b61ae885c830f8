import { defineFake } from '@/platform/fakes';
import type { Audio, ClipListener } from './audio';

// The app creates its player once, so the listener outlives the reset between two tests.
let listener: ClipListener | undefined;

export const fakeAudio = defineFake(() => ({
  creationFails: false,
  playFailure: undefined as Error | undefined,
  /** Awaited by every creation, seek and start. */
  delay: (): unknown => undefined,
  loaded: undefined as string | undefined,
  playing: false,
  seconds: 0,
  sounding(): string | undefined {
    return this.playing ? this.loaded : undefined;
  },
  advanceTo(seconds: number) {
    this.seconds = seconds;
    listener?.onTime(seconds);
  },
  pressMediaKey() {
    this.playing = !this.playing;
    listener?.onPlayingChange(this.playing);
  },
  endClip() {
    if (!this.playing) return;
    this.playing = false;
    listener?.onEnd();
  },
}));

export const audio: Audio = {
  async createPlayer(given) {
    await fakeAudio.delay();
    if (fakeAudio.creationFails) throw new Error('The player could not be created.');
    listener = given;
    return {
      replace: (uri) => void Object.assign(fakeAudio, { loaded: uri, playing: false, seconds: 0 }),
      async seekTo(seconds) {
        fakeAudio.seconds = seconds;
        await fakeAudio.delay();
      },
      async play() {
        if (fakeAudio.playFailure) throw fakeAudio.playFailure;
        fakeAudio.playing = true;
        await fakeAudio.delay();
      },
      pause: () => void (fakeAudio.playing = false),
      remove: () => void (fakeAudio.playing = false),
      isPlaying: () => fakeAudio.playing,
    };
  },
};
