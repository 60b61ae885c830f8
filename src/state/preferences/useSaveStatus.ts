import { useMutation } from '@tanstack/react-query';
import { isNetworkFailure } from '@/core/network/offlineBannerState';
import { errorMessage } from '@/core/values/errors';
import { useTranslation } from '@/i18n/useTranslation';

/** Runs saves and tells how the last one stands. A new one clears the error. */
export function useSaveStatus<Value>(saveValue: (value: Value) => Promise<void>) {
  const { t } = useTranslation();
  const { mutate, isPending, isError, error } = useMutation({ mutationFn: saveValue });
  const fallback = t('common.mobileSettings.errors.saveFailed');
  // The system's own words for a lost connection ("Failed to fetch") tell a user nothing.
  const message = isNetworkFailure(error) ? fallback : errorMessage(error, fallback);
  return {
    save: (value: Value) => mutate(value),
    isSaving: isPending,
    saveError: isError ? message : null,
  };
}
