// Audio, video, images, the share sheet and biometrics. What they are handed is recorded in `device`.
const { createElement, useState } = require('react');

const { SharedObject } = globalThis.expo;
const { device } = globalThis;

// The tested iPhone has its mute switch on.
let isSilent = process.env.EXPO_OS === 'ios';

class AudioPlayer extends SharedObject {
  isLoaded = false;
  playing = false;
  replace({ uri }) {
    this.uri = uri;
    this.isLoaded = false;
  }
  async seekTo() {}
  play() {
    const { File } = require('expo-file-system');
    this.playing = true;
    if (!isSilent) device.sounding = this.uri;
    setTimeout(() => {
      this.isLoaded = new File(this.uri).exists;
      const error = this.isLoaded ? null : 'No such file';
      this.emit('playbackStatusUpdate', { isLoaded: this.isLoaded, playing: this.playing, error, currentTime: 0 });
    });
  }
  pause() {
    this.playing = false;
    device.sounding = undefined;
  }
  remove() {
    this.pause();
  }
}

class VideoPlayer extends SharedObject {
  async replaceAsync() {}
  play() {}
  pause() {}
}

jest.doMock('expo-audio', () => ({
  createAudioPlayer: () => new AudioPlayer(),
  setAudioModeAsync: async ({ playsInSilentMode }) => void (isSilent = !playsInSilentMode),
}));

jest.doMock('expo-video', () => ({
  useVideoPlayer: () => useState(() => new VideoPlayer())[0],
  VideoView: 'VideoView',
}));

jest.doMock('expo-image', () => ({
  Image: Object.assign((props) => createElement('ExpoImage', props), {
    clearMemoryCache: async () => true,
    clearDiskCache: async () => true,
    // Android has none.
    ...(process.env.EXPO_OS === 'ios' && { configureCache() {} }),
  }),
}));

jest.doMock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  async shareAsync(uri, { mimeType }) {
    const { File } = require('expo-file-system');
    device.shared.push({ mimeType, bytes: await new File(uri).bytes() });
  },
}));

jest.doMock('expo-local-authentication', () => ({
  AuthenticationType: { FINGERPRINT: 1, FACIAL_RECOGNITION: 2, IRIS: 3 },
  hasHardwareAsync: async () => true,
  isEnrolledAsync: async () => true,
  supportedAuthenticationTypesAsync: async () => [1],
  authenticateAsync: async () => ({ success: true }),
}));
