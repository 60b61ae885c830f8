import type { TextFieldProps } from '@/ui/inputs/TextField';

/** Props for the field of a password that isn't the account's own. Its text is hidden until it is `revealed`. */
export const hiddenTextProps = (revealed: boolean): TextFieldProps => ({ secureTextEntry: !revealed });
