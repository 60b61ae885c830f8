import { router } from 'expo-router';
import { View } from 'react-native';
import { useSettings } from '@/api/sharedQueries';
import { useTranslation } from '@/i18n/useTranslation';
import { useUserControls } from '@/settings/useUserControls';
import { useTheme } from '@/theme/useAppTheme';
import { IconLanguage, type IconComponent } from '@/ui/icons';
import { SettingRow } from '@/ui/settings/SettingRow';
import { SETTING_ROW_ICON_SIZE } from '@/ui/settings/settingRowLayout';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { settingsRowValue } from './settingsRowValue';
import { listSettingsSections, type SettingsRowId } from './settingsSections';

/** The rows whose screens exist, each with its icon. A new screen adds its line here. */
const OFFERED_ROWS: Partial<Record<SettingsRowId, IconComponent>> = {
  language: IconLanguage,
};

export function SettingsRows() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { data: settings } = useSettings();
  const sections = listSettingsSections(useUserControls(), (id) => id in OFFERED_ROWS);

  return sections.map((section) => (
    <View key={section.id}>
      <SettingsSectionHeader title={t(`common.mobileSettings.sections.${section.id}`)} />
      <SettingsGroup>
        {section.rows.map(({ id, route }) => {
          const Icon = OFFERED_ROWS[id];
          const label = t(`common.mobileSettings.rows.${id}`);
          return (
            <SettingRow
              key={id}
              icon={Icon && <Icon size={SETTING_ROW_ICON_SIZE} color={colors.icon} />}
              label={label}
              accessibilityLabel={label}
              value={settingsRowValue(id, settings, t)}
              onPress={() => router.push(route)}
            />
          );
        })}
      </SettingsGroup>
    </View>
  ));
}
