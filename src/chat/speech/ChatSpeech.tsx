import { closeSheet, screenState, showNotice, useScreenState } from '@/chat/state/screenState';
import { MessageTtsSheet } from '@/speech/MessageTtsSheet';
import { getAudioStateForMessage, stopListening, togglePlayback, useTtsSession } from '@/speech/speechPlayback';
import { hasCachedMp3ForMessage, shareMessageMp3 } from '@/speech/speechSharing';
import { useMessageTts } from '@/speech/useMessageTts';

function closeOptions(): void {
  // The sheet reports its closing once more when it has gone, by when another speech may have begun.
  if (screenState().sheet !== 'speech') return;
  stopListening();
  closeSheet('speech');
}

/** The chat screen's speech: its lifetime and its options sheet. */
export function ChatSpeech() {
  useMessageTts();
  const visible = useScreenState((state) => state.sheet === 'speech');
  const { message, messageIndex = 0 } = useScreenState((state) => state.sheetSubject);
  const notice = useScreenState((state) => state.notice);
  const shown = visible ? message : undefined;
  const audioState = useTtsSession(() => shown && getAudioStateForMessage(shown));
  const hasCachedMp3 = useTtsSession(() => !!shown && hasCachedMp3ForMessage(shown, messageIndex));

  return (
    <MessageTtsSheet
      visible={visible}
      audioState={audioState}
      hasCachedMp3={hasCachedMp3}
      notice={notice}
      onClose={closeOptions}
      onTogglePlayback={() => shown && void togglePlayback(shown, messageIndex, showNotice)}
      onDownloadMp3={() => shown && void shareMessageMp3(shown, messageIndex, showNotice)}
    />
  );
}
