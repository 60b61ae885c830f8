import { useEffect, useState } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { type DeviceSecurityState, getDeviceSecurityState } from '@/platform/biometrics/biometrics';
import { logWarning } from '@/platform/log';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useUserControls } from '@/settings/useUserControls';
import { WebPortalNotice } from '@/settings/WebPortalNotice';
import { IconFaceId, IconShieldCheck } from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingValueRow } from '@/ui/settings/SettingValueRow';

const TEXTS = 'common.mobileSettings.securityEncryption';
const UNKNOWN = '—';

export function SecurityEncryptionScreen() {
  const { t } = useTranslation();
  const { sessionEncryption } = useUserControls();
  const [device, setDevice] = useState<DeviceSecurityState | null>(null);
  useEffect(() => {
    getDeviceSecurityState().then(setDevice, (error: unknown) =>
      logWarning('SecurityEncryptionScreen', 'The device check failed', error),
    );
  }, []);

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.securityEncryption')}>
      <SettingsSection title={t(`${TEXTS}.deviceSection`)}>
        <SettingsGroup>
          <SettingValueRow
            icon={IconFaceId}
            label={t(`${TEXTS}.biometrics`)}
            value={device ? t(`${TEXTS}.${device.biometricAvailable ? 'available' : 'notAvailable'}`) : UNKNOWN}
          />
          <SettingValueRow
            icon={IconShieldCheck}
            label={t(`${TEXTS}.deviceSecure`)}
            value={device ? t(`${TEXTS}.${device.deviceSecure ? 'enrolled' : 'notEnrolled'}`) : UNKNOWN}
          />
        </SettingsGroup>
        <SettingsFootnote>{t(`${TEXTS}.deviceHelp`)}</SettingsFootnote>
      </SettingsSection>
      {sessionEncryption.visible && (
        <SettingsSection title={t(`${TEXTS}.sessionSection`)}>
          <WebPortalNotice message={t(`${TEXTS}.sessionWebOnly`)} />
        </SettingsSection>
      )}
    </SettingsFrame>
  );
}
