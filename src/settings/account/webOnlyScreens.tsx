import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { WebPortalNotice } from '@/settings/WebPortalNotice';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';

/** A screen for something that only the web portal manages. */
function WebOnlyScreen({ subject }: { subject: 'sessions' | 'apiKeys' }) {
  const { t } = useTranslation();
  return (
    <SettingsFrame title={t(`common.mobileSettings.stack.${subject}`)}>
      <WebPortalNotice message={t(`common.mobileSettings.${subject}.webOnly`)} />
      <SettingsFootnote>{t(`common.mobileSettings.${subject}.help`)}</SettingsFootnote>
    </SettingsFrame>
  );
}

export const SessionsScreen = () => <WebOnlyScreen subject="sessions" />;
export const ApiKeysScreen = () => <WebOnlyScreen subject="apiKeys" />;
