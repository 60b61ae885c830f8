import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { changeChatView } from './changeChatSettings';
import { useSaveFailure } from './useSaveFailure';

const CHAT_VIEWS = ['basic', 'advanced'] as const;

export function ChatViewPickerView({ settingsKey }: { settingsKey: string }) {
  const { t } = useTranslation();
  const { chatView } = useChatSettings(settingsKey);
  const failure = useSaveFailure(t('common.chat.settings.chatViewNotSaved'));
  return (
    <SettingsRadioGroup
      accessibilityLabel={t('common.chat.settings.chatView.title')}
      options={CHAT_VIEWS.map((value) => ({
        value,
        title: t(`common.chat.settings.chatView.${value}.title`),
        description: t(`common.chat.settings.chatView.${value}.description`),
      }))}
      selected={chatView}
      onSelect={(value) => failure.watch(changeChatView(settingsKey, value))}
      error={failure.message}
    />
  );
}
