import { Platform } from 'react-native';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import type { ComposerProps } from './composerTypes';

/** How late an iPhone may tell of a correction. */
const CORRECTION_MS = 50;

/** Files alone can't be sent. The Enter key only ever sends; the button also stops. */
export function resolveSendActions({ value, disabled, isSending, isStreaming, onSend, onStop }: ComposerProps) {
  const canSend = value.trim() !== '' && !disabled && !isSending;
  const send = () => {
    if (!canSend) return;
    // Whoever can't see that the text is still there would take it for sent.
    if (isStreaming) return announcer.announce(translate('common.chat.errors.stillAnswering'));
    // With the tap, an iPhone's keyboard corrects the last word, and tells only then. The message would go out with the
    // typo, and the corrected one would stay in the composer.
    if (Platform.OS === 'ios') setTimeout(onSend, CORRECTION_MS);
    else onSend();
  };
  return { canSend, send, onRightPress: isStreaming ? () => onStop?.() : send };
}
