import { useRef } from 'react';
import { Platform } from 'react-native';
import { focusField } from '@/ui/keyboard/focusField';
import { TextField, type TextFieldHandle, type TextFieldProps } from './TextField';

/** The field of a dialog or sheet that asks for a name. It opens with the keyboard, and with its text selected. */
export function NameField({ value, ...props }: TextFieldProps & { value: string }) {
  const field = useRef<TextFieldHandle>(null);
  const completeFocus = () => {
    // `autoFocus` raises no keyboard in an Android dialog that is still opening, and selects no text on an iPhone.
    if (Platform.OS === 'android') focusField(field.current);
    if (Platform.OS === 'ios') field.current?.setSelection(0, value.length);
  };
  return (
    <TextField
      {...props}
      ref={field}
      autoFocus
      selectTextOnFocus
      returnKeyType="done"
      blurOnSubmit={false}
      value={value}
      onFocus={completeFocus}
    />
  );
}
