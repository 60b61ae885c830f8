import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';

export type KeyboardRoomProps = { style?: StyleProp<ViewStyle>; children: ReactNode };

/** A view whose content ends above the keyboard. Neither iOS nor an edge-to-edge Android window is resized for it. */
export function KeyboardRoom(props: KeyboardRoomProps) {
  return <KeyboardAvoidingView behavior="padding" automaticOffset {...props} />;
}
