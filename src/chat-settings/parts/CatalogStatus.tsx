import { failureText } from '@/i18n/failureText';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';

type Props = {
  query: { data: unknown; error: unknown; isFetching: boolean; refetch: () => unknown };
  failedText: string;
};

/** Says why a list of the portal's has nothing to choose from. */
export function CatalogStatus({ query: { data, error, isFetching, refetch }, failedText }: Props) {
  if (data !== undefined) return null;
  if (isFetching) return <Spinner />;
  if (!error) return null;
  return <InlineError message={`${failedText}. ${failureText(error, '')}`.trim()} onRetry={() => void refetch()} />;
}
