import type { AiField } from '@/core/models/modelSupport';

export type ConversationSettingsView = 'root' | AiField;

export function getInitialConversationSettingsViewState(): ConversationSettingsView {
  return 'root';
}

export function navigateConversationSettingsBack(): ConversationSettingsView {
  return 'root';
}

export function shouldResetConversationSettingsOnClose(visible: boolean): boolean {
  return !visible;
}

export function rowLabelKey(field: AiField) {
  return `common.chat.conversationSettings.rows.${field}` as const;
}

export function getConversationSettingsTitleByView<Title>(
  view: ConversationSettingsView,
  titles: Record<ConversationSettingsView, Title>,
): Title {
  return titles[view];
}
