import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { InlineError } from '@/ui/feedback/InlineError';

/** Why the query's last read failed, with a retry. Renders nothing after a good read. */
export function LoadFailure({ query }: { query: { error: unknown; refetch: () => unknown } }) {
  const { t } = useTranslation();
  if (!query.error) return null;
  return (
    <InlineError
      message={failureText(query.error, t('common.mediaStudio.errors.loadFailed'))}
      onRetry={query.refetch}
    />
  );
}
