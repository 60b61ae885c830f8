import { asRecord, nonBlankText } from '@/core/values/narrow';
import type { DirectLoginOutcome } from './types';

export function mapDirectLoginResponse(
  status: number,
  payload: unknown,
  sentEmail: string,
  sentOtp: boolean,
): DirectLoginOutcome {
  const { error, message, userEmail, recoveryEmailSent } = asRecord(payload) ?? {};
  if (status === 200) return { kind: 'success' };
  if (status === 428) return { kind: 'otpRequired' };
  if (status === 401) return { kind: 'invalidCredentials' };
  if (status === 403) {
    if (error === 'EMAIL_NOT_VERIFIED')
      return { kind: 'emailNotVerified', email: nonBlankText(userEmail) ?? sentEmail };
    if (error === 'ACCOUNT_RECOVERY_NEEDED') {
      return { kind: 'accountRecovery', recoveryEmailSent: recoveryEmailSent === true };
    }
    if (sentOtp) return { kind: 'invalidOtp' };
  }
  return { kind: 'error', message: nonBlankText(error) ?? nonBlankText(message) };
}
