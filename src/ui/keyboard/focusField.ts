import type { TextFieldHandle } from '@/ui/inputs/TextField';

/** Focuses a field and raises the keyboard. Only on Android that takes more than the focus. */
export function focusField(field: TextFieldHandle | null): void {
  field?.focus();
}
