import { createContext, type ComponentRef, type ComponentType, type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

export type TextEntry = ComponentType<TextInputProps & { ref?: Ref<ComponentRef<typeof TextInput>> }>;

/** The input component that text fields render. A bottom sheet provides its own, which moves it with the keyboard. */
export const TextEntryContext = createContext<{ Input: TextEntry }>({ Input: TextInput });
