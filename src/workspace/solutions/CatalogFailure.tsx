import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { Card } from '@/ui/layout/Card';
import { AppText } from '@/ui/text/AppText';

type Props = { error: unknown; onRetry: () => void };

export function CatalogFailure({ error, onRetry }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Card>
      <AppText variant="title" color={colors.errorText}>
        {t('common.mobileSolutionHub.loadFailedTitle')}
      </AppText>
      <AlertText color={colors.textMuted}>{failureText(error, t('common.mobileSolutionHub.loadFailedBody'))}</AlertText>
      <PrimaryButton variant="secondary" onPress={onRetry}>
        {t('common.mobileSolutionHub.retry')}
      </PrimaryButton>
    </Card>
  );
}
