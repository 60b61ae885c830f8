import type { ViewStyle } from 'react-native';
import { getFontScale, scaleSize } from '@/ui/text/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';

/**
 * The style of a growing item in a row with `flexWrap`. The row wraps before the item gets narrower than `minWidth`,
 * which grows with the text size.
 */
function wrappingItem(minWidth: number) {
  const flexBasis = scaleSize(minWidth, Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER));
  return { flexGrow: 1, flexShrink: 1, flexBasis } satisfies ViewStyle;
}

/** For one of two buttons that share a row equally, or go one under the other. */
export const pairedButton = () => wrappingItem(125);

/** For a message whose action goes under it rather than squeezing it. */
export const messageBesideAction = () => wrappingItem(150);
