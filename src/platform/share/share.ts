import { Share as NativeShare } from 'react-native';

export interface SharedText {
  message: string;
  url?: string;
  title?: string;
}

export interface Share {
  /** False in browsers without a share sheet: offer copying there. */
  canShareText(): boolean;
  /** Also resolves when the person closes the sheet without sharing. */
  shareText(content: SharedText): Promise<void>;
}

export const share: Share = {
  canShareText: () => true,
  async shareText(content) {
    await NativeShare.share(content);
  },
};
