import type { Conversation } from '@/core/conversations/types';
import type { BranchNavigatorPlacement } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import type { ChatView } from '@/core/settings/types';
import type { MessageAudioState } from '@/core/speech/resolveTtsPillMode';

/** The text of the answer that streams. Only its row subscribes, so nothing else renders again when it grows. */
export type LiveText = {
  subscribe: (onChange: () => void) => () => void;
  get: () => string;
};

/** What the rows can ask of the chat screen. A button or menu entry whose callback is absent is not rendered. */
export type MessageCallbacks = {
  onBranchChange?: (placement: BranchNavigatorPlacement, branchIndex: number) => void;
  onEditUserMessage?: (message: ChatMessage) => void;
  onRegenerate?: (message: ChatMessage) => void;
  onOpenMessageInfo?: (message: ChatMessage, index: number) => void;
  onOpenFlagMessage?: (message: ChatMessage, index: number) => void;
  onOpenWebget?: (yamlContent: string) => void;
  onOpenWebsearch?: (yamlContents: string[]) => void;
  onOpenShareConversation?: () => void;
  onDownloadConversation?: () => void;
  onToggleTtsPlayback?: (message: ChatMessage, index: number) => void;
  onOpenTtsOptions?: (message: ChatMessage, index: number) => void;
};

/** What all rows of a list have in common. */
export type RowSettings = MessageCallbacks & {
  catalog: readonly ModelEntry[];
  chatView: ChatView;
  /** Some turn of this conversation streams. */
  isStreaming: boolean;
  /** The last turn has failed, which the chat says elsewhere. Part of its answer may be there. */
  hasFailed?: boolean;
  /** While it is empty or absent, the streaming row shows its message's own text. */
  liveText?: LiveText;
  branchSwitchDisabled?: boolean;
  /** The node whose versions were stepped through last, until the choice is stored. */
  switchingBranchOf?: string;
  /** The last answer's media calls run, or start as soon as storage holds the answer. */
  isPreparingMedia?: boolean;
  ttsEnabled?: boolean;
  /** Must return the same record while that message's state stays the same: only rows whose record changes render. */
  getMessageAudioState?: (message: ChatMessage, index: number) => MessageAudioState;
  subscribeToAudioState?: (onChange: () => void) => () => void;
};

/** A sheet about one message. It is empty without one. */
export type MessageSheetProps = {
  visible: boolean;
  message: ChatMessage | null;
  /** The message's position in the shown list. */
  messageIndex: number;
  conversation: Conversation | null | undefined;
  onClose: () => void;
};

export type ChatMessageListHandle = {
  /** Scrolls smoothly to the end, also while an answer grows. */
  scrollToEnd: () => void;
  /** The same, but whoever reads further up stays there. */
  followToEnd: () => void;
  jumpToEnd: () => void;
  flashScrollIndicators: () => void;
};
