import { useKeyboardState } from 'react-native-keyboard-controller';

export function useKeyboardShown(): boolean {
  return useKeyboardState((keyboard) => keyboard.isVisible);
}
