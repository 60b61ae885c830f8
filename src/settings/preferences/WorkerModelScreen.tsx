import { usePublicConfig } from '@/api/sharedQueries';
import { normalizeWorkerModelSettings, type WorkerModelSettings } from '@/core/models/workerModelSettings';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useUserControls } from '@/settings/useUserControls';
import { IconRobot } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';

const TEXTS = 'common.mobileSettings.workerModel';
const TIERS = ['basic', 'advanced'] as const;
const FREQUENCIES = ['off', 'less-often', 'more-often'] as const;

export function WorkerModelScreen() {
  const { t } = useTranslation();
  const { visible, editable } = useUserControls().workerModel;
  const deployment = usePublicConfig().data?.workerModel;
  const { settings, isBusy, saveError, write } = useSettingsWrite();

  const defaults = normalizeWorkerModelSettings({ tier: deployment?.defaultTier });
  const shown = normalizeWorkerModelSettings(settings?.workerModel, defaults);
  const disabled = isBusy || !editable;

  function change(fieldsFor: (stored: WorkerModelSettings) => Partial<WorkerModelSettings>): void {
    write((fresh) => {
      const stored = normalizeWorkerModelSettings(fresh.workerModel, defaults);
      return { workerModel: normalizeWorkerModelSettings({ ...stored, ...fieldsFor(stored) }, stored) };
    });
  }

  const toggle = (field: 'enabled' | 'showActivityIndicator' | 'showActivityDetails') => ({
    label: t(`${TEXTS}.${field}`),
    value: shown[field],
    disabled,
    onValueChange: (isOn: boolean) => change(() => ({ [field]: isOn })),
  });

  const unavailable = visible
    ? deployment?.enabled === false && t(`${TEXTS}.disabledByDeployment`)
    : t(`${TEXTS}.unavailable`);
  return (
    <SettingsFrame title={t('common.mobileSettings.stack.workerModel')} unavailable={unavailable} error={saveError}>
      <SettingsGroup>
        <SettingToggleRow icon={<SettingIcon icon={IconRobot} />} {...toggle('enabled')} />
      </SettingsGroup>
      {shown.enabled && (
        <>
          <SettingsSection title={t(`${TEXTS}.sections.tier`)}>
            <SettingsRadioGroup
              accessibilityLabel={t(`${TEXTS}.sections.tier`)}
              options={TIERS.map((value) => ({
                value,
                title: t(`${TEXTS}.tier.${value}.title`),
                description: t(`${TEXTS}.tier.${value}.description`),
              }))}
              selected={shown.tier}
              disabled={disabled}
              onSelect={(tier) => change(() => ({ tier }))}
            />
          </SettingsSection>
          <SettingsSection title={t(`${TEXTS}.sections.activity`)}>
            <SettingsGroup dividerInset={0}>
              <SettingToggleRow {...toggle('showActivityIndicator')} />
              <SettingToggleRow {...toggle('showActivityDetails')} />
            </SettingsGroup>
          </SettingsSection>
          <SettingsSection title={t(`${TEXTS}.sections.followUp`)}>
            <SettingsRadioGroup
              accessibilityLabel={t(`${TEXTS}.sections.followUp`)}
              options={FREQUENCIES.map((value) => ({
                value,
                title: t(`${TEXTS}.followUp.${value}.title`),
                description: t(`${TEXTS}.followUp.${value}.description`),
              }))}
              selected={shown.followUpSuggestionsFrequency}
              disabled={disabled}
              onSelect={(followUpSuggestionsFrequency) => change(() => ({ followUpSuggestionsFrequency }))}
            />
          </SettingsSection>
          <SettingsSection title={t(`${TEXTS}.sections.indexing`)}>
            <SettingsGroup>
              <SettingToggleRow
                label={t(`${TEXTS}.indexingEnabled`)}
                value={shown.indexing.enabled}
                disabled={disabled}
                onValueChange={(enabled) => change(({ indexing }) => ({ indexing: { ...indexing, enabled } }))}
              />
            </SettingsGroup>
          </SettingsSection>
        </>
      )}
      {!editable && <SettingsFootnote>{t(`${TEXTS}.readOnly`)}</SettingsFootnote>}
    </SettingsFrame>
  );
}
