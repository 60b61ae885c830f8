import type { PressableProps } from 'react-native';

/** The props of a button that may be switched off while it has the focus. A device's focus stays where it is. */
export function usePressProps(disabled: boolean, onPress: PressableProps['onPress']): PressableProps {
  return { disabled, onPress };
}
