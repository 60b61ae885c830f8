import { isNetworkFailure } from '@/core/portal/offlineBannerState';
import { errorMessage } from '@/core/values/errors';
import { translate } from './translate';

/** What to show a person for a failure. The system's own words for a lost connection ("Failed to fetch") say nothing. */
export function failureText(error: unknown, fallback: string): string {
  return isNetworkFailure(error) ? translate('common.ui.connectionLost') : errorMessage(error, fallback);
}
