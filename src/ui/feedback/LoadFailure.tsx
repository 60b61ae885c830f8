import type { StyleProp, ViewStyle } from 'react-native';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { InlineError } from './InlineError';
import type { Loaded } from './LoadedView';

type Props = {
  query: Omit<Loaded<unknown>, 'data'>;
  /** Shown when the failure has no message of its own. */
  fallbackError?: string;
  style?: StyleProp<ViewStyle>;
};

/** Why the last read failed, with a retry. It stands beside what an earlier read brought, never in its place. */
export function LoadFailure({ query, fallbackError, style }: Props) {
  const { t } = useTranslation();
  const { error, isFetching, refetch } = query;
  if (!error) return null;
  return (
    <InlineError
      message={failureText(error, fallbackError ?? t('common.mobileSettings.errors.loadFailed'))}
      onRetry={() => void refetch()}
      isRetrying={isFetching}
      style={style}
    />
  );
}
