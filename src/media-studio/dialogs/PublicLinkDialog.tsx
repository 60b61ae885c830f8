import { useState } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { copyText } from '@/ui/copyText';
import { ConfirmDialog } from '@/ui/feedback/ConfirmDialog';
import { AppText } from '@/ui/text/AppText';

/** Hands over a link that is public already, where no share sheet could. */
export function PublicLinkDialog({ link, onClose }: { link: string; onClose: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [outcome, setOutcome] = useState<'copied' | 'failed'>();
  const copy = () =>
    copyText(link).then(
      () => setOutcome('copied'),
      () => setOutcome('failed'),
    );
  return (
    <ConfirmDialog
      visible
      title={t('common.mediaStudio.link.title')}
      message={t('common.mediaStudio.link.help')}
      confirmLabel={t(outcome === 'copied' ? 'common.mediaStudio.link.copied' : 'common.mediaStudio.link.copy')}
      cancelLabel={t('common.mediaStudio.link.close')}
      error={outcome === 'failed' ? t('common.mediaStudio.link.copyFailed') : undefined}
      onConfirm={() => void copy()}
      onCancel={onClose}
    >
      <AppText selectable color={colors.link}>
        {link}
      </AppText>
    </ConfirmDialog>
  );
}
