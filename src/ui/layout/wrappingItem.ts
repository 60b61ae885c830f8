import type { ViewStyle } from 'react-native';
import { scaleWithText } from '@/ui/text/fontScale';

/**
 * The style of a growing item in a row with `flexWrap`. The row wraps before the item gets narrower than `minWidth`,
 * which grows with the text size.
 */
const wrappingItem = (minWidth: number) =>
  ({ flexGrow: 1, flexShrink: 1, flexBasis: scaleWithText(minWidth) }) satisfies ViewStyle;

/** For one of two buttons that share a row equally, or go one under the other. */
export const pairedButton = () => wrappingItem(125);

/** For a message whose action goes under it rather than squeezing it. The action takes `actionBesideMessage`. */
export const messageBesideAction = (minWidth = 150) => wrappingItem(minWidth);

/** A phone ignores the `flexBasis` of a row's only flexible item, and the row would never wrap: so this is another. */
export const actionBesideMessage: ViewStyle = { flexShrink: 1, maxWidth: '100%' };
