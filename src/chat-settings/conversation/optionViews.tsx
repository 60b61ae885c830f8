import { rowLabelKey } from '@/core/chat-settings/conversationSettingsViews';
import {
  getDefaultAiFieldValue,
  getEffectiveAiSettings,
  type EffectiveAiSettings,
} from '@/core/models/effectiveAiSettings';
import type { AiField } from '@/core/models/modelSupport';
import {
  EXTENDED_CACHE_RETENTION_OPTIONS,
  FAST_MODE_OPTIONS,
  MAX_OUTPUT_OPTIONS,
  VERBOSITY_OPTIONS,
  type ModelOption,
} from '@/core/models/optionTables';
import { getReasoningEffortOptions } from '@/core/models/reasoningEffort';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { SettingDetailLayout, type DetailViewProps } from './SettingDetailLayout';
import { useStagedAiSetting } from './useStagedAiSetting';

type Props<Field extends AiField, Option extends string> = DetailViewProps & {
  field: Field;
  options: readonly ModelOption<Option>[];
  /** The field's value that an option stands for. */
  toValue: (option: Option) => EffectiveAiSettings[Field];
};

function OptionCardsView<Field extends AiField, Option extends string>({
  model,
  settingsKey,
  onApply,
  field,
  options,
  toValue,
}: Props<Field, Option>) {
  const { t } = useTranslation();
  const { ai } = useChatSettings(settingsKey);
  const { draft, setDraft, apply } = useStagedAiSetting(settingsKey, field, getEffectiveAiSettings(model, ai)[field]);
  return (
    <SettingDetailLayout onApply={() => onApply(apply)} onReset={() => setDraft(getDefaultAiFieldValue(field, model))}>
      <SettingsRadioGroup
        accessibilityLabel={t(rowLabelKey(field))}
        options={options.map(({ value, label, description }) => ({ value, title: label, description }))}
        selected={options.find(({ value }) => toValue(value) === draft)?.value}
        onSelect={(option) => setDraft(toValue(option))}
      />
    </SettingDetailLayout>
  );
}

const itself = <Option extends string>(option: Option) => option;
const isOn = (option: 'on' | 'off') => option === 'on';

export function ReasoningEffortView(props: DetailViewProps) {
  const modelId = props.model?.id ?? '';
  // Keyed by the model: an effort staged for one may not exist for the next.
  const options = getReasoningEffortOptions(modelId);
  return <OptionCardsView key={modelId} {...props} field="reasoningEffort" options={options} toValue={itself} />;
}

export function VerbosityView(props: DetailViewProps) {
  return <OptionCardsView {...props} field="verbosity" options={VERBOSITY_OPTIONS} toValue={itself} />;
}

export function OutputModeView(props: DetailViewProps) {
  return <OptionCardsView {...props} field="maxOutputMode" options={MAX_OUTPUT_OPTIONS} toValue={itself} />;
}

export function FastModeView(props: DetailViewProps) {
  return <OptionCardsView {...props} field="fastMode" options={FAST_MODE_OPTIONS} toValue={isOn} />;
}

export function ExtendedCacheRetentionView(props: DetailViewProps) {
  return (
    <OptionCardsView
      {...props}
      field="extendedCacheRetention"
      options={EXTENDED_CACHE_RETENTION_OPTIONS}
      toValue={isOn}
    />
  );
}
