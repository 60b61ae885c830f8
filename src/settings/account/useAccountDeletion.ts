import { useRef, useState } from 'react';
import { initiateAccountDeletion } from '@/api/services/account';
import { deleteAccount } from '@/auth/session/accountDeletion';
import { forgetDeletedAccount } from '@/auth/session/claimDeviceForAccount';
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
import { runExclusive } from '@/core/chat-turn/runExclusive';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { EXPORT_FOLDER } from '@/platform/files/exportFolder';
import { logWarning } from '@/platform/log';
import { osVersion } from '@/platform/system/osVersion';
import { leaveForSignIn } from '@/state/leaveForSignIn';
import { getInstallationId } from './getInstallationId';

type FinalStep = { name: 'final'; deviceInfo: DeviceInfo } & DeletionOffer;
type Step = { name: 'confirm' | 'done' | 'notAvailable' } | FinalStep;

const warn = (message: string) => (error: unknown) => logWarning('DeleteAccountScreen', message, error);

/** A sign-out keeps unsent texts and cached files for the same person's return, which a deletion rules out. */
async function removeLeftovers(): Promise<void> {
  cacheFiles.removeFolder(EXPORT_FOLDER);
  await forgetDeletedAccount();
}

export function useAccountDeletion() {
  const { t } = useTranslation();
  const { signOut, clearSignedOutNotice } = useAuth();
  const [step, setStep] = useState<Step>({ name: 'confirm' });
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const isRunning = useRef(false);

  /** The portal allows two attempts a day, so a double tap sends once and nothing is retried. */
  function attempt(fallback: string, request: () => Promise<void>): void {
    void runExclusive(
      isRunning,
      async () => {
        setError(null);
        try {
          await request();
        } catch (failure) {
          const kind = classifyDeleteAccountError(failure);
          if (kind === 'notAvailable') setStep({ name: 'notAvailable' });
          else if (kind === 'rateLimited') setError(t('common.mobileSettings.deleteAccount.rateLimited'));
          else setError(failureText(failure, fallback));
        }
      },
      setIsBusy,
    );
  }

  function initiate(email: string): void {
    const fallback = t('common.mobileSettings.deleteAccount.initiateFailed');
    attempt(fallback, async () => {
      const deviceId = await getInstallationId();
      const deviceInfo = buildDeviceInfo({
        platform: 'android',
        appVersion: mobileConfig.appVersion,
        deviceId,
        osVersion,
      });
      const offer = readDeletionOffer(await initiateAccountDeletion(buildInitiateBody(email, deviceInfo)));
      if (!offer) throw new Error(fallback);
      setStep({ name: 'final', deviceInfo, ...offer });
    });
  }

  function execute({ verificationToken, deviceInfo }: FinalStep): void {
    attempt(t('common.mobileSettings.deleteAccount.executeFailed'), async () => {
      await deleteAccount(buildExecuteBody(verificationToken, deviceInfo));
      await signOut().catch(warn('sign-out after deletion failed'));
      await removeLeftovers().catch(warn("The deleted account's leftovers could not be removed"));
      // A request that met the deleted account before the sign-out has reported an expired session.
      clearSignedOutNotice();
      setStep({ name: 'done' });
      leaveForSignIn();
    });
  }

  return { step, isBusy, error, initiate, execute, goBack: () => setStep({ name: 'confirm' }) };
}
