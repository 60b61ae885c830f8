import { createContext, type ComponentRef, type ComponentType, type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

export type TextEntry = ComponentType<TextInputProps & { ref?: Ref<ComponentRef<typeof TextInput>> }>;

/** The text entry that fields are made of here: a bottom sheet hands down the one that moves it with the keyboard. */
export const TextEntryContext = createContext<{ Input: TextEntry }>({ Input: TextInput });
