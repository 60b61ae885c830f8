import { stopActiveAudio } from '@/media/audio/audioPlayer';
import { appState } from '@/platform/appState/appState';
import { useAppStore } from '@/state/useAppStore';
import { stopListening } from './speechPlayback';
import { isSharingSpeech } from './speechSharing';
import { clearTtsFileCache } from './ttsFileCache';

/** Ends the speech when the app goes to the background, when another chat opens, and when the returned function is called. */
export function watchSpeech(): () => void {
  const stopWatchingApp = appState.subscribe((status) => {
    if (status !== 'background') return;
    stopListening();
    stopActiveAudio();
    // On Android the share sheet counts as the background, and the receiving app still has to read the file.
    if (!isSharingSpeech()) clearTtsFileCache();
  });
  const stopWatchingChat = useAppStore.subscribe(({ activeConversationId }, before) => {
    if (activeConversationId !== before.activeConversationId) stopListening();
  });
  return () => {
    stopWatchingApp();
    stopWatchingChat();
    stopListening();
  };
}
