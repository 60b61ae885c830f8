import { expect, test } from 'vitest';
import { getMultiDialogSidebarRowVisualState, getSidebarRowVisualState } from './rowVisualState';

test.each([
  ['streaming', { isLoading: true }, 'loading', 'loading'],
  ['streaming', {}, 'active', 'active'],
  ['retrieving_file', {}, 'active', 'unread'],
  ['error', {}, 'error', 'error'],
  ['idle', { isSelected: true }, 'unread', 'unread'],
  ['idle', { isSelected: true, suppressUnreadWhenSelected: true }, 'idle', 'idle'],
] as const)('an unread row that is %s, with %j', (status, options, conversationState, multiDialogState) => {
  expect(getSidebarRowVisualState({ streamingStatus: status, hasUnreadContent: true }, options)).toBe(
    conversationState,
  );
  expect(getMultiDialogSidebarRowVisualState({ overallStreamingStatus: status, hasUnreadContent: true }, options)).toBe(
    multiDialogState,
  );
});
