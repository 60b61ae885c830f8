import { AccessibilityInfo } from 'react-native';

export interface Announcer {
  /** Whether a text with an alert's role is read out by itself. Phones have no live regions on texts. */
  readsLiveRegions: boolean;
  /** Has a screen reader say the text once it has finished what it is saying. */
  announce(text: string): void;
}

export const announcer: Announcer = {
  readsLiveRegions: false,
  announce: (text) => AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true }),
};
