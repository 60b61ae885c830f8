import type { ComposerProps } from './composerTypes';

/** Files alone can't be sent. The Enter key only ever sends; the button also stops. */
export function resolveSendActions({ value, disabled, isSending, isStreaming, onSend, onStop }: ComposerProps) {
  const canSend = value.trim() !== '' && !disabled && !isSending;
  const send = () => {
    if (canSend && !isStreaming) onSend();
  };
  return { canSend, send, onRightPress: isStreaming ? () => onStop?.() : send };
}
