import type { ToolAccess } from '@/core/tools/types';

/** What the toolbar shows and opens, the same under both fields. */
export type ComposerControls = {
  chatView: 'basic' | 'advanced';
  /** A message of this chat is being prepared: nothing else can be sent here. */
  isSending: boolean;
  /** The open conversation's answer is being written: the send button stops it. */
  isStreaming: boolean;
  selectedModelName?: string;
  /** The tools pill shows only with both this and `onToolsPress`. */
  toolAccess?: ToolAccess;
  onToolsPress?: () => void;
  /** The "+" button. */
  onSettingsPress: () => void;
  /** The model pill in the advanced view. */
  onConversationSettingsPress: () => void;
  /** The model pill in the basic view. */
  onModelPress: () => void;
};

export type ComposerProps = ComposerControls & {
  value: string;
  placeholder?: string;
  /** Nothing can be typed or sent. */
  disabled: boolean;
  onChangeText: (text: string) => void;
  onSend: () => void;
  onStop?: () => void;
};
