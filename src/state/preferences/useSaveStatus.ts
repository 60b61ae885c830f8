import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';

type Options = {
  /** Keeps the error until a save succeeds. By default the next attempt clears it. */
  keepsError?: boolean;
};

/** Runs saves and reports how the last one went. A save goes on when its screen closes. */
export function useSaveStatus<Value>(saveValue: (value: Value) => Promise<unknown>, { keepsError }: Options = {}) {
  const { t } = useTranslation();
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (value: Value) => saveValue(value),
    onSuccess: () => setFailure(null),
    onError: (error) => setFailure({ error }),
  });
  const showsError = failure !== null && (keepsError || !isPending);
  return {
    save: (value: Value) => mutate(value),
    isSaving: isPending,
    savingValue: isPending ? variables : undefined,
    saveError: showsError ? failureText(failure.error, t('common.mobileSettings.errors.saveFailed')) : null,
  };
}
