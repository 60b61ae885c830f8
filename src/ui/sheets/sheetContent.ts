import { BottomSheetFlatList, BottomSheetTextInput } from '@gorhom/bottom-sheet';
import type { ReactNode } from 'react';
import type { FlatListProps } from 'react-native';
import type { TextEntry } from '@/ui/inputs/TextEntryContext';

export { SheetScrollView } from './SheetScrollView';

// These are typed as their plain browser counterparts, so that no caller depends on the library's extra props.

/** A `SheetScrollView` for a list that is too long to render whole. */
export const SheetFlatList = BottomSheetFlatList as <Item>(props: FlatListProps<Item>) => ReactNode;

/** The text entry for sheet content: it keeps the sheet clear of the keyboard. `TextField` takes it by itself. */
export const SheetTextInput = BottomSheetTextInput as TextEntry;
