import { reloadAppAsync } from 'expo';
import { Component, type ReactNode } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { goBackOr } from '@/state/goBackOr';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconAlertTriangle } from '@/ui/icons';
import { ScreenNotice } from './ScreenNotice';

/**
 * A browser fetches a screen's code when it is first opened. Without a network that fails, and the
 * error would blank the whole app. The router remembers the failure, so only a reload tries again.
 */
export class ScreenErrorBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown) {
    logWarning('ScreenErrorBoundary', 'A screen could not be shown', error);
  }

  override render() {
    return this.state.hasFailed ? <FailedScreen /> : this.props.children;
  }
}

function FailedScreen() {
  const { t } = useTranslation();
  return (
    <ScreenNotice icon={IconAlertTriangle} message={t('common.frame.screenFailed')}>
      <PrimaryButton onPress={() => void reloadAppAsync()}>{t('common.frame.reload')}</PrimaryButton>
      <PrimaryButton variant="secondary" onPress={() => goBackOr('/')}>
        {t('common.back')}
      </PrimaryButton>
    </ScreenNotice>
  );
}
