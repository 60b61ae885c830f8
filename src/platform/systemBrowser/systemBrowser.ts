import { Linking } from 'react-native';

export interface SystemBrowser {
  /** Hands the address to the system. The caller decides which schemes may be opened. */
  open(url: string): Promise<void>;
}

export const systemBrowser: SystemBrowser = {
  async open(url) {
    await Linking.openURL(url);
  },
};
