import type { WebToolToggles } from '@/core/tools/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { IconMusic, IconPhoto, IconSearch, IconVideo, IconWorld, type IconComponent } from '@/ui/icons';
import { SETTING_ROW_ICON_SIZE } from '@/ui/settings/settingRowLayout';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';
import { ToolsSection } from './ToolsSection';

const WEB_TOOLS = [
  { key: 'webSearch', icon: IconSearch },
  { key: 'webGet', icon: IconWorld },
] as const;

const MEDIA_TOOLS = [
  { id: 'generate_image', icon: IconPhoto },
  { id: 'generate_music', icon: IconMusic },
  { id: 'generate_video', icon: IconVideo },
] as const;

type SwitchProps = { icon: IconComponent; label: string; value: boolean; onValueChange: (value: boolean) => void };

function ToolSwitch({ icon: Icon, ...row }: SwitchProps) {
  const { colors } = useTheme();
  return <SettingToggleRow {...row} icon={<Icon size={SETTING_ROW_ICON_SIZE} color={colors.icon} />} />;
}

type WebProps = { toggles: WebToolToggles; onChange: (key: keyof WebToolToggles, enabled: boolean) => unknown };

export function WebSwitches({ toggles, onChange }: WebProps) {
  const { t } = useTranslation();
  return (
    <ToolsSection title={t('common.chat.tools.webSection')}>
      <SettingsGroup>
        {WEB_TOOLS.map(({ key, icon }) => (
          <ToolSwitch
            key={key}
            icon={icon}
            label={t(`common.chat.tools.${key}`)}
            value={toggles[key]}
            onValueChange={(enabled) => onChange(key, enabled)}
          />
        ))}
      </SettingsGroup>
    </ToolsSection>
  );
}

export type MediaSection = {
  displayedToolIds: readonly string[];
  onToggle: (toolId: string) => void;
  error: string | null;
};

export function MediaSwitches({ displayedToolIds, onToggle, error }: MediaSection) {
  const { t } = useTranslation();
  return (
    <ToolsSection title={t('common.chat.tools.mediaSection')}>
      <SettingsGroup>
        {MEDIA_TOOLS.map(({ id, icon }) => (
          <ToolSwitch
            key={id}
            icon={icon}
            label={t(`common.chat.tools.media.${id}`)}
            value={displayedToolIds.includes(id)}
            onValueChange={() => onToggle(id)}
          />
        ))}
      </SettingsGroup>
      <InlineError message={error} />
    </ToolsSection>
  );
}
