import { useState } from 'react';
import { ApiError } from '@/api/client/ApiError';
import { executeAccountDeletion, initiateAccountDeletion } from '@/api/services/account';
import { fetchSettings } from '@/api/settings/settingsEndpoint';
import { forgetDeletedAccount } from '@/auth/account/claimDeviceForAccount';
import { useAuth } from '@/auth/useAuth';
import { classifyDeleteAccountError } from '@/core/account-deletion/classifyDeleteAccountError';
import {
  buildDeviceInfo,
  buildExecuteBody,
  buildInitiateBody,
  type DeletionOffer,
  type DeviceInfo,
  readDeletionOffer,
} from '@/core/account-deletion/deletionRequests';
import { isRecord } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { translate, type TextKey } from '@/i18n/translate';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { logWarning } from '@/platform/log';
import { osVersion } from '@/platform/system/osVersion';
import { leaveForSignIn } from '@/state/leaveForSignIn';
import { useAction } from '@/ui/useAction';
import { getInstallationId } from './getInstallationId';

const TEXTS = 'common.mobileSettings.deleteAccount';

type FinalStep = { name: 'final'; deviceInfo: DeviceInfo; mayBeDeleted?: boolean } & DeletionOffer;
type Step = { name: 'confirm' | 'done' | 'notAvailable' } | FinalStep;

const warn = (message: string) => (error: unknown) => logWarning('DeleteAccountScreen', message, error);

async function initiateDeletion(email: string): Promise<FinalStep> {
  const deviceId = await getInstallationId();
  const deviceInfo = buildDeviceInfo({ platform: 'android', appVersion: mobileConfig.appVersion, deviceId, osVersion });
  const offer = readDeletionOffer(await initiateAccountDeletion(buildInitiateBody(email, deviceInfo)));
  if (!offer) throw new Error(translate(`${TEXTS}.initiateFailed`));
  return { name: 'final', deviceInfo, ...offer };
}

/**
 * If the answer gets lost, a portal that refuses the session from then on has deleted the account. That refusal may be
 * the answer itself, since a browser repeats a request whose connection broke.
 */
async function executeDeletion({ verificationToken, deviceInfo }: FinalStep): Promise<void> {
  try {
    await executeAccountDeletion(buildExecuteBody(verificationToken, deviceInfo));
  } catch (failure) {
    if (failure instanceof ApiError && failure.status < 500 && failure.status !== 401) throw failure;
    const answer = await fetchSettings().catch((error: unknown) => error);
    if (!(answer instanceof ApiError && answer.status === 401)) throw failure;
  }
}

const describeFailure = (fallback: TextKey) => (failure: unknown) =>
  classifyDeleteAccountError(failure) === 'rateLimited'
    ? translate(`${TEXTS}.rateLimited`)
    : failureText(failure, translate(fallback));

/** The portal allows two attempts a day, so nothing is retried. */
export function useAccountDeletion() {
  const { signOut, clearSignedOutNotice } = useAuth();
  const [step, setStep] = useState<Step>({ name: 'confirm' });

  function leaveIfNotAvailable(failure: unknown): void {
    if (classifyDeleteAccountError(failure) !== 'notAvailable') throw failure;
    setStep({ name: 'notAvailable' });
  }

  const initiating = useAction(
    (email: string) => initiateDeletion(email).then(setStep).catch(leaveIfNotAvailable),
    describeFailure(`${TEXTS}.initiateFailed`),
    { whatFailed: `${TEXTS}.initiateFailed` },
  );

  async function deleteForGood(offered: FinalStep): Promise<void> {
    // `executeDeletion` takes a refused session for a deleted account. So the session must still work before the try,
    // unless an earlier one may have deleted the account.
    if (!offered.mayBeDeleted) await fetchSettings();
    await executeDeletion(offered).catch((failure: unknown) => {
      // The portal's own refusal is a record. Anything else may come from a proxy, while the portal goes on.
      const isRefused = failure instanceof ApiError && isRecord(failure.payload);
      setStep({ ...offered, mayBeDeleted: !isRefused });
      throw failure;
    });
    await signOut().catch(warn('sign-out after deletion failed'));
    // A sign-out keeps texts and files for the same person's return, which a deletion rules out.
    await forgetDeletedAccount().catch(warn("The deleted account's leftovers could not be removed"));
    // A request that met the deleted account before the sign-out has reported an expired session.
    clearSignedOutNotice();
    setStep({ name: 'done' });
    leaveForSignIn();
  }
  const executing = useAction(
    (offered: FinalStep) => deleteForGood(offered).catch(leaveIfNotAvailable),
    describeFailure(`${TEXTS}.executeFailed`),
    { whatFailed: `${TEXTS}.executeFailed` },
  );

  return { step, initiating, executing, goBack: () => setStep({ name: 'confirm' }) };
}
