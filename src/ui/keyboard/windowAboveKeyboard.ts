import { Dimensions } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

/** The part of the window above the keyboard. Neither iOS nor an edge-to-edge Android window is resized for it. */
export function windowAboveKeyboard(): { top: number; bottom: number } {
  return { top: 0, bottom: Dimensions.get('window').height - KeyboardController.state().height };
}
