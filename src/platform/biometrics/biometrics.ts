import * as LocalAuthentication from 'expo-local-authentication';

export type DeviceSecurityState = { biometricAvailable: boolean; deviceSecure: boolean };

export async function getDeviceSecurityState(): Promise<DeviceSecurityState> {
  const [biometricAvailable, deviceSecure] = await Promise.all([
    LocalAuthentication.hasHardwareAsync(),
    LocalAuthentication.isEnrolledAsync(),
  ]);
  return { biometricAvailable, deviceSecure };
}

/** @public The app has no unlock gate that would call it. */
export async function authenticateAppUnlock(): Promise<boolean> {
  const { success } = await LocalAuthentication.authenticateAsync({
    promptMessage: 'Unlock Brimora',
    cancelLabel: 'Cancel',
    disableDeviceFallback: false,
  });
  return success;
}
