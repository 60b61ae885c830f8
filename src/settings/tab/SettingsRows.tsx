import { router } from 'expo-router';
import { useSettings } from '@/api/sharedQueries';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsSection } from '@/settings/SettingsSection';
import { useUserControls } from '@/settings/useUserControls';
import { useNewChatModel } from '@/state/useNewChatModel';
import {
  IconApi,
  IconBook,
  IconBug,
  IconBulb,
  IconClock,
  IconCloud,
  IconDatabase,
  IconDeviceDesktop,
  IconDownload,
  IconHelp,
  IconLanguage,
  IconLock,
  IconPhoto,
  IconPlugConnected,
  IconRobot,
  IconShare,
  IconShield,
  IconShieldLock,
  IconSparkles,
  IconTrash,
  IconUser,
  IconWorld,
  type IconComponent,
} from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingRow } from '@/ui/settings/SettingRow';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { settingsRowValue } from './settingsRowValue';
import { listSettingsSections, type SettingsRowId } from './settingsSections';

const ROW_ICONS: Record<SettingsRowId, IconComponent> = {
  profile: IconUser,
  language: IconLanguage,
  usage: IconDeviceDesktop,
  sessions: IconClock,
  dataExport: IconDownload,
  deleteAccount: IconTrash,
  defaultModel: IconSparkles,
  timezone: IconWorld,
  chatBehavior: IconRobot,
  workerModel: IconRobot,
  imageProcessing: IconPhoto,
  orvaneMode: IconShieldLock,
  encryption: IconLock,
  orvaneManager: IconShield,
  privacy: IconShieldLock,
  storage: IconDatabase,
  connectedServices: IconPlugConnected,
  apiKeys: IconApi,
  mcpServers: IconCloud,
  shares: IconShare,
  priming: IconBook,
  helpDocs: IconHelp,
  bugReport: IconBug,
  featureRequest: IconBulb,
};

export function SettingsRows() {
  const { t } = useTranslation();
  const { data: settings } = useSettings();
  const newChatModel = useNewChatModel();
  const sections = listSettingsSections(useUserControls());

  return sections.map((section) => (
    <SettingsSection
      key={section.id}
      title={t(`common.mobileSettings.sections.${section.id}`)}
      testID="settings-section"
    >
      <SettingsGroup>
        {section.rows.map(({ id, route }) => {
          const label = t(`common.mobileSettings.rows.${id}`);
          return (
            <SettingRow
              key={id}
              icon={<SettingIcon icon={ROW_ICONS[id]} />}
              label={label}
              accessibilityLabel={label}
              value={settingsRowValue(id, settings, newChatModel.id, t)}
              onPress={() => router.push(route)}
            />
          );
        })}
      </SettingsGroup>
    </SettingsSection>
  ));
}
