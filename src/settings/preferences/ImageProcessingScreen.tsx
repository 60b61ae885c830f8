import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';

const TEXTS = 'common.mobileSettings.imageProcessing';
const MODES = ['ask', 'secure', 'direct'] as const;

export function ImageProcessingScreen() {
  const { t } = useTranslation();
  const { settings, isBusy, saveError, write } = useSettingsWrite();
  const title = t('common.mobileSettings.stack.imageProcessing');
  return (
    <SettingsFrame title={title}>
      <SettingsRadioGroup
        accessibilityLabel={title}
        options={MODES.map((value) => ({
          value,
          title: t(`${TEXTS}.options.${value}.title`),
          description: t(`${TEXTS}.options.${value}.description`),
        }))}
        selected={MODES.find((mode) => mode === settings?.imageProcessingMode) ?? 'ask'}
        disabled={isBusy}
        error={saveError}
        onSelect={(imageProcessingMode) => write({ imageProcessingMode })}
      />
      <SettingsFootnote>{t(`${TEXTS}.help`)}</SettingsFootnote>
    </SettingsFrame>
  );
}
