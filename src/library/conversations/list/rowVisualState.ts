import type { Conversation } from '@/core/conversations/types';
import { isConversationActivelyStreaming } from '@/library/conversations/lifecycle/streamingStatus';

export type SidebarRowVisualState = 'loading' | 'active' | 'error' | 'unread' | 'idle';

type RowOptions = {
  isLoading?: boolean;
  isStreamingProp?: boolean;
  suppressUnreadWhenSelected?: boolean;
  isSelected?: boolean;
};

function restingState(row: { hasUnreadContent?: boolean }, options: RowOptions): SidebarRowVisualState {
  const isBeingRead = options.suppressUnreadWhenSelected && options.isSelected;
  return row.hasUnreadContent && !isBeingRead ? 'unread' : 'idle';
}

/** The first that applies of loading, active, error, unread and idle. */
export function getSidebarRowVisualState(
  conversation: Partial<Conversation>,
  options: RowOptions = {},
): SidebarRowVisualState {
  if (options.isLoading) return 'loading';
  if (options.isStreamingProp || isConversationActivelyStreaming(conversation)) return 'active';
  return conversation.streamingStatus === 'error' ? 'error' : restingState(conversation, options);
}

export function getMultiDialogSidebarRowVisualState(
  row: { overallStreamingStatus?: string; hasUnreadContent?: boolean },
  options: RowOptions = {},
): SidebarRowVisualState {
  const status = row.overallStreamingStatus;
  if (options.isLoading) return 'loading';
  if (status === 'thinking' || status === 'streaming') return 'active';
  return status === 'error' || status === 'partial_error' ? 'error' : restingState(row, options);
}
