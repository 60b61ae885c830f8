import { reloadAppAsync } from 'expo';
import { Component, type ReactNode } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { goBackOr } from '@/state/goBackOr';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { IconAlertTriangle } from '@/ui/icons';
import { useAction } from '@/ui/useAction';
import { ScreenNotice } from './ScreenNotice';

type Props = {
  children: ReactNode;
  /** Identifies what the screen shows. With something else to show, a screen that has failed starts afresh. */
  shows: unknown;
  /** Has this screen show something else. Without it, Back leads to the screen before this one. */
  showOther?: () => Promise<void>;
};

/**
 * A screen that can't be rendered must not blank the whole app. In a browser, its code may still have to be fetched,
 * which fails without a network. `lazySection` remembers that failure, so only a reload tries again.
 */
export class ScreenErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown) {
    logWarning('ScreenErrorBoundary', 'A screen could not be shown', error);
  }

  override componentDidUpdate(before: Props, { hasFailed }: { hasFailed: boolean }) {
    // `hasFailed` is from before the change: a failure that the change has caused would only come again.
    if (hasFailed && before.shows !== this.props.shows) this.startAfresh();
  }

  startAfresh = () => this.setState({ hasFailed: false });

  goBack = async () => {
    const { showOther } = this.props;
    if (!showOther) return goBackOr('/');
    await showOther();
    this.startAfresh();
  };

  override render() {
    return this.state.hasFailed ? <FailedScreen goBack={this.goBack} /> : this.props.children;
  }
}

function FailedScreen({ goBack }: { goBack: () => Promise<void> }) {
  const { t } = useTranslation();
  const { run, busy, error } = useAction(goBack, 'common.chat.turn.newChatFailed', { mayFailUnseen: true });
  return (
    <ScreenNotice icon={IconAlertTriangle} message={t('common.frame.screenFailed')}>
      <PrimaryButton onPress={() => void reloadAppAsync()}>{t('common.frame.reload')}</PrimaryButton>
      <PrimaryButton variant="secondary" loading={busy} onPress={() => run()}>
        {t('common.back')}
      </PrimaryButton>
      {error && <InlineError message={error} />}
    </ScreenNotice>
  );
}
