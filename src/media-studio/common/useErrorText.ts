import { useState } from 'react';
import { failureText } from '@/i18n/failureText';
import { translate, type TextKey } from '@/i18n/translate';

/** The one error line that the actions of a screen or dialog share. */
export function useErrorText() {
  const [error, setError] = useState<string>();
  return {
    error,
    setError,
    clearError: () => setError(undefined),
    showFailure: (failure: unknown, fallback: TextKey = 'common.mediaStudio.errors.generic') =>
      setError(failureText(failure, translate(fallback))),
  };
}
