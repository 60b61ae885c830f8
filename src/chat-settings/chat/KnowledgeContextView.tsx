import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings, useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { useTheme } from '@/theme/useAppTheme';
import { IconBook, IconBrain, IconFile, IconPhoto, IconWorld } from '@/ui/icons';
import { SETTING_ROW_ICON_SIZE } from '@/ui/settings/settingRowLayout';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';

const SOURCES = [
  { source: 'webResearch', Icon: IconWorld },
  { source: 'knowledgebase', Icon: IconBook },
  { source: 'files', Icon: IconFile },
  { source: 'images', Icon: IconPhoto },
  { source: 'memories', Icon: IconBrain },
] as const;

/** Nothing is saved from here: the toggles travel with each message. */
export function KnowledgeContextView({ settingsKey }: { settingsKey: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { knowledgeContext } = useChatSettings(settingsKey);
  const patch = useChatSettingsStore((store) => store.patch);
  return (
    <SettingsGroup>
      {SOURCES.map(({ source, Icon }) => (
        <SettingToggleRow
          key={source}
          icon={<Icon size={SETTING_ROW_ICON_SIZE} color={colors.icon} />}
          label={t(`common.chat.settings.knowledge.${source}`)}
          value={knowledgeContext[source]}
          onValueChange={(isOn) => patch(settingsKey, { knowledgeContext: { [source]: isOn } })}
        />
      ))}
    </SettingsGroup>
  );
}
