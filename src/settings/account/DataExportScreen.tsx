import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useUserControls } from '@/settings/useUserControls';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { SuccessText } from '@/ui/feedback/SuccessText';
import { Card } from '@/ui/layout/Card';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { AppText } from '@/ui/text/AppText';
import { startDataExport, useDataExport } from './useDataExport';

export function DataExportScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { enabled } = useUserControls().account.dataExport;
  const { run } = useDataExport();

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.dataExport')}>
      <Card>
        <AppText>{t('common.mobileSettings.dataExport.description')}</AppText>
        <PrimaryButton disabled={!enabled} loading={run.status === 'running'} onPress={() => void startDataExport()}>
          {t('common.mobileSettings.dataExport.start')}
        </PrimaryButton>
        {run.status === 'running' && (
          <AppText variant="caption" color={colors.textMuted}>
            {t(`common.mobileSettings.dataExport.phases.${run.progress.phase}`, run.progress)}
          </AppText>
        )}
        {run.status === 'done' && (
          <SuccessText>{t('common.mobileSettings.dataExport.done', { fileName: run.fileName })}</SuccessText>
        )}
        {run.status === 'error' && (
          <InlineError message={failureText(run.error, t('common.mobileSettings.errors.loadFailed'))} />
        )}
      </Card>
      {run.status === 'done' && run.missingCount > 0 && (
        <SettingsFootnote tone="error">
          {t('common.mobileSettings.dataExport.missing', { count: run.missingCount })}
        </SettingsFootnote>
      )}
      {!enabled && <SettingsFootnote>{t('common.mobileSettings.dataExport.disabledByPolicy')}</SettingsFootnote>}
      <SettingsFootnote>{t('common.mobileSettings.dataExport.encryptedNote')}</SettingsFootnote>
    </SettingsFrame>
  );
}
