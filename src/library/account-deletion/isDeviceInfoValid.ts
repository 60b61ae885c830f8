import { MIN_APP_VERSION_LENGTH, MIN_DEVICE_ID_LENGTH } from '@/core/account-deletion/deletionRequests';
import { asRecord, asText } from '@/core/values/narrow';

/** The portal's own check of a device record. */
export function isDeviceInfoValid(record: unknown): boolean {
  const { platform, appVersion, deviceId } = asRecord(record) ?? {};
  return (
    (platform === 'ios' || platform === 'android') &&
    (asText(appVersion) ?? '').length >= MIN_APP_VERSION_LENGTH &&
    (asText(deviceId) ?? '').length >= MIN_DEVICE_ID_LENGTH
  );
}
