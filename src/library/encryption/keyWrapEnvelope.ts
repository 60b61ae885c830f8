import { asText } from '@/core/values/narrow';
import type { Maybe } from '@/library/values/records';

const VERSION = '2.0';

/** What an account stores of its wrapped master key. */
export type KeyWrapEnvelope = {
  keyWrapVersion: typeof VERSION;
  kekSalt: string;
  wrappedMasterKey: string;
  dmkCheckValue: string;
};

type StoredFields = Maybe<Partial<Record<keyof KeyWrapEnvelope, unknown>>>;

/** Whether the password is all that is missing to unwrap the master key. */
export function hasCompleteV2Envelope(record: StoredFields): boolean {
  return record?.keyWrapVersion === VERSION && Boolean(asText(record.wrappedMasterKey) && asText(record.kekSalt));
}

/** A password change needs the check value too. */
export function hasPasswordChangeReadyV2Envelope(record: StoredFields): boolean {
  return hasCompleteV2Envelope(record) && Boolean(asText(record?.dmkCheckValue));
}

/** Unlike the tests of a local record, this accepts empty texts. */
export function v2EnvelopeFieldsFromServerConfig(config: StoredFields): KeyWrapEnvelope | null {
  if (config?.keyWrapVersion !== VERSION) return null;
  const { kekSalt, wrappedMasterKey, dmkCheckValue } = config;
  if (typeof kekSalt !== 'string' || typeof wrappedMasterKey !== 'string' || typeof dmkCheckValue !== 'string') {
    return null;
  }
  return { keyWrapVersion: VERSION, kekSalt, wrappedMasterKey, dmkCheckValue };
}

/** Either source is enough. */
export function detectPasswordChangeReadyFromSources(local: StoredFields, serverConfig: StoredFields): boolean {
  return hasPasswordChangeReadyV2Envelope(local) || v2EnvelopeFieldsFromServerConfig(serverConfig) !== null;
}
