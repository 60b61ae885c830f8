import { AccessibilityInfo } from 'react-native';

export interface Announcer {
  /** Has a screen reader say the text once it has finished what it is saying. */
  announce(text: string): void;
}

export const announcer: Announcer = {
  announce: (text) => AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true }),
};
