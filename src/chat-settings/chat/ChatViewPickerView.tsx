import type { ChatView } from '@/core/settings/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { useAction } from '@/ui/useAction';
import { changeChatView } from './changeChatSettings';

const CHAT_VIEWS = ['basic', 'advanced'] as const;

export function ChatViewPickerView({ settingsKey }: { settingsKey: string }) {
  const { t } = useTranslation();
  const { chatView } = useChatSettings(settingsKey);
  const choosing = useAction(
    (value: ChatView) => changeChatView(settingsKey, value),
    'common.chat.settings.chatViewNotSaved',
    { overlaps: true },
  );
  return (
    <SettingsRadioGroup
      accessibilityLabel={t('common.chat.settings.chatView.title')}
      options={CHAT_VIEWS.map((value) => ({
        value,
        title: t(`common.chat.settings.chatView.${value}.title`),
        description: t(`common.chat.settings.chatView.${value}.description`),
      }))}
      selected={chatView}
      onSelect={choosing.run}
      error={choosing.error}
    />
  );
}
