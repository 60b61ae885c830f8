import type { TextStyle } from 'react-native';
import type { TextFieldProps } from '@/ui/inputs/TextField';

/**
 * A browser would offer to save a password field's text in place of the account's own password. Like such a field, this
 * one keeps out input methods, which would write unseen syllables: in Firefox by its style, in Chromium see `onFocus`.
 */
const MASKED = { WebkitTextSecurity: 'disc', imeMode: 'disabled' } as TextStyle;

export const hiddenTextProps = (revealed: boolean): TextFieldProps => ({
  inputStyle: !revealed && MASKED,
  onFocus({ target }) {
    if (!(target instanceof HTMLInputElement) || target.value) return;
    // Chromium keeps input methods out only once a masked field has held a text. The first letter would be lost.
    target.value = ' ';
    target.value = '';
  },
  ref(field) {
    // From a hidden text, a browser would copy the dots.
    if (field instanceof HTMLInputElement) field.oncopy = field.oncut = () => revealed;
  },
});
