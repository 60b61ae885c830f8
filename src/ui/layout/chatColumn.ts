import type { ViewStyle } from 'react-native';
import { CHAT_CONTENT_MAX_WIDTH } from './layoutRules';

/**
 * Centres a part of the chat. A scrolling part puts it on its content, so that the margins scroll too. In a browser
 * the message list hands it to a plain element, which needs the `boxSizing` and ignores `alignSelf`.
 */
export const chatColumn = {
  width: '100%',
  maxWidth: CHAT_CONTENT_MAX_WIDTH,
  marginLeft: 'auto',
  marginRight: 'auto',
  boxSizing: 'border-box',
} satisfies ViewStyle;
