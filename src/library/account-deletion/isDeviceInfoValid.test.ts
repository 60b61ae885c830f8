import { expect, test } from 'vitest';
import { buildDeviceInfo } from '@/core/account-deletion/deletionRequests';
import { isDeviceInfoValid } from './isDeviceInfoValid';

test('a device record is valid with the least that a platform reports', () => {
  const record = buildDeviceInfo({ platform: 'web', appVersion: '1', deviceId: '12345678' });
  expect([record, { ...record, deviceId: 'short' }].map(isDeviceInfoValid)).toEqual([true, false]);
});
