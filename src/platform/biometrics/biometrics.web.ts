import type { DeviceSecurityState } from './biometrics';

/** A page has no access to the device's biometrics. */
export async function getDeviceSecurityState(): Promise<DeviceSecurityState> {
  return { biometricAvailable: false, deviceSecure: false };
}

/** @public */
export async function authenticateAppUnlock(): Promise<boolean> {
  return false;
}
