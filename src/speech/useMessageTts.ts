import { useEffect } from 'react';
import { stopActiveAudio } from '@/media/audio/audioPlayer';
import { appState } from '@/platform/appState/appState';
import { stopListening } from './speechPlayback';
import { isSharingSpeech } from './speechSharing';
import { clearTtsFileCache } from './ttsFileCache';

/** Ends the speech when the app goes to the background, and when the returned function is called. */
export function watchSpeech(): () => void {
  const unsubscribe = appState.subscribe((status) => {
    if (status !== 'background') return;
    stopListening();
    stopActiveAudio();
    // On Android the share sheet counts as the background, and the receiving app still has to read the file.
    if (!isSharingSpeech()) clearTtsFileCache();
  });
  return () => {
    unsubscribe();
    stopListening();
  };
}

/** Ties the speech to the screen that offers it. Its state is in `speechPlayback`, so the screen doesn't render with it. */
export function useMessageTts(): void {
  useEffect(watchSpeech, []);
}
