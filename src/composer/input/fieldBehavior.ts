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
  // After a send or fast typing, an iPhone sizes the field by the text from before. Setting the same text again only
  // corrects the height.
  useLayoutEffect(() => {
    if (Platform.OS === 'ios') field.current?.setNativeProps({ text: value });
  }, [field, value]);
  return { onContentSizeChange: (event) => onContentHeight?.(event.nativeEvent.contentSize.height) };
}

export function focusAtEnd(field: TextFieldHandle | null): void {
  focusField(field);
}

/** In a browser with a keyboard, gives the field its focus back after a press on the send button. */
export function keepTyping(_field: TextFieldHandle | null): void {}

/** This styles a view that takes swipes, which a browser would use to scroll or to select text. */
export const swipeAreaStyle: ViewStyle = {};
