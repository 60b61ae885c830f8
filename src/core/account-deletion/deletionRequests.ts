import { asRecord, finiteNumber, nonBlankText } from '@/core/values/narrow';

export const DELETE_ACCOUNT_INITIATE_PHRASE = 'I WANT TO DELETE MY ACCOUNT';
export const DELETE_ACCOUNT_FINAL_PHRASE = 'PERMANENTLY DELETE MY ACCOUNT';
export const MIN_DEVICE_ID_LENGTH = 8;
export const MIN_APP_VERSION_LENGTH = 3;

export type DeviceInfo = { platform: 'android' | 'ios'; appVersion: string; deviceId: string; osVersion?: string };
type DeviceFacts = { platform: string; appVersion?: string; deviceId: string; osVersion?: string | number };

export function buildDeviceInfo({ platform, appVersion = '', deviceId, osVersion }: DeviceFacts): DeviceInfo {
  return {
    platform: platform === 'android' ? 'android' : 'ios',
    appVersion: appVersion.length >= MIN_APP_VERSION_LENGTH ? appVersion : '0.0.0',
    deviceId,
    ...(osVersion ? { osVersion: String(osVersion) } : {}),
  };
}

export function buildInitiateBody(email: string, deviceInfo: DeviceInfo, timestamp = Date.now()) {
  return {
    confirmationPhrase: DELETE_ACCOUNT_INITIATE_PHRASE,
    userEmailConfirmation: email.trim(),
    deviceInfo,
    timestamp,
    acknowledgeDataLoss: true,
  };
}

export function buildExecuteBody(verificationToken: string, deviceInfo: DeviceInfo, timestamp = Date.now()) {
  return { verificationToken, finalConfirmation: DELETE_ACCOUNT_FINAL_PHRASE, deviceInfo, timestamp };
}

export const isPhraseConfirmed = (input: string, phrase: string) => input.trim() === phrase;

export const canInitiateDeletion = (email: string, phrase: string) =>
  email.trim().length > 3 && isPhraseConfirmed(phrase, DELETE_ACCOUNT_INITIATE_PHRASE);

const COUNTED = ['conversations', 'agents', 'shares', 'apiKeys'] as const;

export type DeletionOffer = { verificationToken: string; counts: { kind: (typeof COUNTED)[number]; count: number }[] };

/** Returns null for an answer without a token. */
export function readDeletionOffer(answer: unknown): DeletionOffer | null {
  const verificationToken = nonBlankText(asRecord(answer)?.verificationToken);
  if (!verificationToken) return null;
  const counts = asRecord(asRecord(answer)?.dataToDelete);
  return { verificationToken, counts: COUNTED.map((kind) => ({ kind, count: finiteNumber(counts?.[kind]) ?? 0 })) };
}
