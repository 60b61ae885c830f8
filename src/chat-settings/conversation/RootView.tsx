import { NavigationRow } from '@/chat-settings/parts/NavigationRow';
import { rowLabelKey } from '@/core/chat-settings/conversationSettingsViews';
import { getConversationSettingDisplayValue } from '@/core/models/effectiveAiSettings';
import { getVisibleConversationSettingRows, type AiField } from '@/core/models/modelSupport';
import type { ModelEntry } from '@/core/models/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import {
  IconBolt,
  IconBrain,
  IconClock,
  IconGauge,
  IconMessageDots,
  IconTemperature,
  type IconComponent,
} from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { ModelRow } from './ModelRow';

type Props = {
  model: ModelEntry | null | undefined;
  settingsKey: string;
  saveError: string | null;
  onNavigate: (field: AiField) => void;
  onOpenModelPicker: () => void;
};

const ICONS: Record<AiField, IconComponent> = {
  temperature: IconTemperature,
  reasoningEffort: IconBrain,
  verbosity: IconMessageDots,
  maxOutputMode: IconGauge,
  fastMode: IconBolt,
  extendedCacheRetention: IconClock,
};

export function RootView({ model, settingsKey, saveError, onNavigate, onOpenModelPicker }: Props) {
  const { t } = useTranslation();
  const { ai } = useChatSettings(settingsKey);
  return (
    <>
      {saveError ? <SettingsFootnote tone="error">{saveError}</SettingsFootnote> : null}
      <ModelRow model={model} onPress={onOpenModelPicker} />
      {model && (
        <SettingsGroup>
          {getVisibleConversationSettingRows(model).map((field) => (
            <NavigationRow
              key={field}
              icon={ICONS[field]}
              label={t(rowLabelKey(field))}
              value={getConversationSettingDisplayValue(field, model, ai)}
              onPress={() => onNavigate(field)}
            />
          ))}
        </SettingsGroup>
      )}
    </>
  );
}
