import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardShown } from './useKeyboardShown';

/** The room to leave for the home bar at the end of a sheet: none while the keyboard is there. */
export function useHomeBarRoom(): number {
  const { bottom } = useSafeAreaInsets();
  return useKeyboardShown() ? 0 : bottom;
}
