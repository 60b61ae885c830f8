import { codegenNativeCommands } from 'react-native';
import type { TextFieldHandle } from '@/ui/inputs/TextField';

const native = codegenNativeCommands<{ focus: (field: TextFieldHandle) => void }>({ supportedCommands: ['focus'] });

/** A modal is a window of its own. While it opens or closes, none has the focus, and no field raises the keyboard. */
const WINDOW_FOCUS_MS = 300;

/** Raises the keyboard, too: when Android's Back has hidden it, the field still has the focus, and `focus` does nothing. */
export function focusField(field: TextFieldHandle | null): void {
  const raiseKeyboard = () => {
    if (field?.isFocused()) native.focus(field);
  };
  field?.focus();
  raiseKeyboard();
  setTimeout(raiseKeyboard, WINDOW_FOCUS_MS);
}
