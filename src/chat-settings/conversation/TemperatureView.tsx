import { getDefaultAiFieldValue, getEffectiveAiSettings } from '@/core/models/effectiveAiSettings';
import { clampTemperature, isTemperatureEditable } from '@/core/models/temperature';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingDetailLayout, type DetailViewProps } from './SettingDetailLayout';
import { TemperatureSlider } from './TemperatureSlider';
import { useStagedAiSetting } from './useStagedAiSetting';

export function TemperatureView({ model, settingsKey, onApply }: DetailViewProps) {
  const { ai } = useChatSettings(settingsKey);
  const effective = clampTemperature(getEffectiveAiSettings(model, ai).temperature);
  const { draft, setDraft, apply } = useStagedAiSetting(settingsKey, 'temperature', effective);
  return (
    <SettingDetailLayout
      onApply={() => onApply(apply)}
      onReset={() => setDraft(clampTemperature(getDefaultAiFieldValue('temperature', model)))}
    >
      <TemperatureSlider value={draft} disabled={!isTemperatureEditable(model)} onChange={setDraft} />
    </SettingDetailLayout>
  );
}
