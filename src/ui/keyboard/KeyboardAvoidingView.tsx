import { useEffect, useState, type ReactNode } from 'react';
import { Dimensions, Keyboard, type StyleProp, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView as LibraryView } from 'react-native-keyboard-controller';
import { isPad } from '@/platform/system/isPad';

export type KeyboardAvoidingViewProps = { style?: StyleProp<ViewStyle>; children: ReactNode };

/** An iPad's window may end above the screen's edge, and the keyboard then covers less of it than its own height. */
function useKeyboardBelowWindow(): number {
  const [below, setBelow] = useState(0);
  useEffect(() => {
    if (!isPad) return undefined;
    const subscription = Keyboard.addListener('keyboardWillShow', ({ endCoordinates: { screenY, height } }) =>
      setBelow(Math.max(0, screenY + height - Dimensions.get('window').height)),
    );
    return () => subscription.remove();
  }, []);
  return below;
}

/** A view whose content ends above the keyboard. Neither iOS nor an edge-to-edge Android window is resized for it. */
export function KeyboardAvoidingView(props: KeyboardAvoidingViewProps) {
  const offset = -useKeyboardBelowWindow();
  return <LibraryView behavior="padding" automaticOffset keyboardVerticalOffset={offset} {...props} />;
}
