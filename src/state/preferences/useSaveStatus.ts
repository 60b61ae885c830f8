import { useMutation } from '@tanstack/react-query';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';

/** Runs saves and tells how the last one stands. A new one clears the error. */
export function useSaveStatus<Value>(saveValue: (value: Value) => Promise<void>) {
  const { t } = useTranslation();
  const { mutate, isPending, isError, error } = useMutation({ mutationFn: saveValue });
  return {
    save: (value: Value) => mutate(value),
    isSaving: isPending,
    saveError: isError ? failureText(error, t('common.mobileSettings.errors.saveFailed')) : null,
  };
}
