import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { InlineError } from '@/ui/feedback/InlineError';
import type { Loaded } from '@/ui/feedback/LoadedView';

/** A failed refetch doesn't count: what was loaded before stays on screen. */
export function hasFailedToLoad({ data, error }: Loaded<unknown>): boolean {
  return data === undefined && Boolean(error);
}

/** For a screen that renders its fallback texts while it waits: says so when nothing could be loaded. */
export function LoadFailure({ query }: { query: Loaded<unknown> }) {
  const { t } = useTranslation();
  if (!hasFailedToLoad(query)) return null;
  const message = failureText(query.error, t('common.mobileSettings.errors.loadFailed'));
  return <InlineError message={message} onRetry={() => void query.refetch()} />;
}
