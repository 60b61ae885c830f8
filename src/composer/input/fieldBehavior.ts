import { useLayoutEffect, type RefObject } from 'react';
import { Platform, type TextInputProps, type ViewStyle } from 'react-native';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { focusField } from '@/ui/keyboard/focusField';

export type FieldBehavior = {
  field: RefObject<TextFieldHandle | null>;
  value: string;
  onContentHeight?: (height: number) => void;
  /** Called when Enter is pressed on a hardware keyboard in a browser. */
  onSubmit: () => void;
};

/** Props for a multiline field that follows its text in height. A device does that by itself. */
export function useFieldBehavior({ field, value, onContentHeight }: FieldBehavior): TextInputProps {
  // But an iPhone measures the text that it had before React set this one, as after a send or while somebody types fast.
  // Set again, the text gives the field its height, and nothing else in it changes.
  useLayoutEffect(() => {
    if (Platform.OS === 'ios') field.current?.setNativeProps({ text: value });
  }, [field, value]);
  return { onContentSizeChange: (event) => onContentHeight?.(event.nativeEvent.contentSize.height) };
}

export function focusAtEnd(field: TextFieldHandle | null): void {
  focusField(field);
}

/**
 * Takes the focus back in a browser with a keyboard, where the next message is typed right after a press on the send
 * button, also one by a key or a finger.
 */
export function keepTyping(_field: TextFieldHandle | null): void {}

/** This styles a view that takes swipes, which a browser would use to scroll or to select text. */
export const swipeAreaStyle: ViewStyle = {};
