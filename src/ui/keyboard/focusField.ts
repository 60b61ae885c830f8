import type { TextFieldHandle } from '@/ui/inputs/TextField';

export function focusField(field: TextFieldHandle | null): void {
  field?.focus();
}
