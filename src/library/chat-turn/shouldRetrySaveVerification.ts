export function isRetryableSaveVerificationHttpStatus(status?: number | null): boolean {
  return status == null || status === 404 || status === 429 || status >= 500;
}

export function shouldRetrySaveVerification(check: {
  explicitSaveFailure?: boolean;
  httpStatus?: number | null;
  responseOk?: boolean;
  status?: string;
  saved?: unknown;
}): 'failed' | 'auth_failed' | 'verified' | 'retry' {
  if (check.explicitSaveFailure) return 'failed';
  if (check.httpStatus === 401) return 'auth_failed';
  if (check.responseOk && check.status === 'completed' && check.saved === true) return 'verified';
  return check.responseOk || isRetryableSaveVerificationHttpStatus(check.httpStatus) ? 'retry' : 'failed';
}
