import { createContext, useContext } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';

/** Set by a frame whose content scrolls by itself. */
export const ContentMaxWidth = createContext<number | undefined>(undefined);

/**
 * Centres a part of the screen under its width. A list puts it on its content and is itself as wide as the window, so
 * that a wheel or a finger beside the content scrolls too.
 */
export function useContentColumn() {
  return {
    width: '100%',
    maxWidth: useContext(ContentMaxWidth),
    marginLeft: 'auto',
    marginRight: 'auto',
    boxSizing: 'border-box',
  } satisfies ViewStyle;
}

export function ContentColumn({ style, ...view }: ViewProps) {
  return <View {...view} style={[useContentColumn(), style]} />;
}
