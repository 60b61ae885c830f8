import { usePublicConfig } from '@/api/sharedQueries';
import { openSheet, showNotice } from '@/chat/state/screenState';
import type { RowSettings } from '@/messages/types';
import { getAudioStateForMessage, togglePlayback, useTtsSession } from '@/speech/speechPlayback';

const SPEECH_CALLBACKS: Partial<RowSettings> = {
  subscribeToAudioState: useTtsSession.subscribe,
  getMessageAudioState: getAudioStateForMessage,
  onToggleTtsPlayback: (message, index) => void togglePlayback(message, index, showNotice),
  onOpenTtsOptions: (message, messageIndex) => openSheet('speech', { message, messageIndex }),
};

/** What the message list needs to offer speech. */
export function useSpeechRowSettings(): Partial<RowSettings> {
  const { data: config } = usePublicConfig();
  return { ...SPEECH_CALLBACKS, ttsEnabled: config?.tts?.enabled === true };
}
