import { useState } from 'react';
import { useAppTheme } from '@/theme/useAppTheme';
import { IconBrain, IconLanguage, IconLock, IconUser } from '@/ui/icons';
import { LeafScreenHeader } from '@/ui/layout/LeafScreenHeader';
import { AppearanceSelector } from '@/ui/settings/AppearanceSelector';
import { SegmentedPills } from '@/ui/settings/SegmentedPills';
import { SettingRow } from '@/ui/settings/SettingRow';
import { SETTING_ROW_ICON_SIZE } from '@/ui/settings/settingRowLayout';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';
import { VersionFootnoteView } from '@/ui/settings/VersionFootnoteView';
import { WebPortalNoticeView } from '@/ui/settings/WebPortalNoticeView';

const VIEWS = [
  { value: 'basic', title: 'Basic', description: 'Just the conversation.' },
  { value: 'advanced', title: 'Advanced', description: 'Edit, branch and inspect every message.' },
];
const EFFORTS = ['Minimal', 'Low', 'Medium', 'High'].map((label) => ({ value: label, label }));
const PORTAL = { host: 'portal.example.com', url: 'https://portal.example.com' };

const nothing = () => undefined;

export function SettingsSection() {
  const { theme, mode, setMode } = useAppTheme();
  const [remembers, setRemembers] = useState(true);
  const [view, setView] = useState('basic');
  const [effort, setEffort] = useState('Medium');
  const icon = { size: SETTING_ROW_ICON_SIZE, color: theme.colors.icon };

  return (
    <>
      <LeafScreenHeader title="Settings" onBack={nothing} />
      <SettingsSectionHeader title="AppearanceSelector" />
      <AppearanceSelector mode={mode} onSelect={setMode} />
      <SettingsSectionHeader title="SettingsGroup, SettingRow, SettingToggleRow" />
      <SettingsGroup>
        <SettingRow icon={<IconUser {...icon} />} label="Profile" onPress={nothing} />
        <SettingRow icon={<IconLanguage {...icon} />} label="Language" value="English" onPress={nothing} />
        <SettingToggleRow
          icon={<IconBrain {...icon} />}
          label="Memory"
          value={remembers}
          onValueChange={setRemembers}
        />
        <SettingToggleRow
          icon={<IconLock {...icon} />}
          label="App lock"
          value={false}
          onValueChange={nothing}
          disabled
        />
      </SettingsGroup>
      <SettingsFootnote>A footnote explains the group above it.</SettingsFootnote>
      <SettingsFootnote tone="error">Or it says what could not be saved.</SettingsFootnote>
      <SettingsSectionHeader title="SettingsRadioGroup, SegmentedPills" />
      <SettingsRadioGroup accessibilityLabel="Chat view" options={VIEWS} selected={view} onSelect={setView} />
      <SegmentedPills accessibilityLabel="Effort" options={EFFORTS} selected={effort} onSelect={setEffort} />
      <SettingsSectionHeader title="WebPortalNoticeView, VersionFootnoteView" />
      <WebPortalNoticeView message="API keys are managed on the web portal." portal={PORTAL} />
      <VersionFootnoteView headline="2.14.0" diagnostic="1.4.0 (57) · 3fa9c1d2" />
    </>
  );
}
