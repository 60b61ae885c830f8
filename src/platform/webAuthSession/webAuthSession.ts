import * as WebBrowser from 'expo-web-browser';
import { Platform } from 'react-native';

export type WebAuthResult = { type: 'success'; url: string } | { type: 'cancelled' };

export interface WebAuthWindow {
  /** Shows `url` and waits until the page goes to an address that begins with `callbackUrl`, or is closed. */
  authenticate(url: string, callbackUrl: string): Promise<WebAuthResult>;
  /** Call it in a `finally`: it also takes away a window that never got an address. */
  close(): void;
}

export interface WebAuthSession {
  /** True where the sign-in must ask for the account, or the window would take whoever used it last. */
  remembersLastPerson: boolean;
  /**
   * Call it in the tap itself, before any request for the address: a browser opens a pop-up only then.
   * It throws when the browser refuses.
   */
  begin(): WebAuthWindow;
}

export const webAuthSession: WebAuthSession = {
  // Only an iPhone has private sessions. Android's window shares the browser's cookies.
  remembersLastPerson: Platform.OS === 'android',
  begin: () => ({
    async authenticate(url, callbackUrl) {
      const result = await WebBrowser.openAuthSessionAsync(url, callbackUrl, { preferEphemeralSession: true });
      return result.type === 'success' ? { type: 'success', url: result.url } : { type: 'cancelled' };
    },
    close: () => undefined,
  }),
};
