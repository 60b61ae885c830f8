import { BottomSheetFlatList, BottomSheetScrollView, BottomSheetTextInput } from '@gorhom/bottom-sheet';
import type { ComponentType, ReactNode, Ref } from 'react';
import type { FlatListProps, ScrollViewProps } from 'react-native';
import type { TextEntry } from '@/ui/inputs/TextEntryContext';

export type SheetScrollViewHandle = {
  scrollTo: (options: { y: number; animated?: boolean }) => void;
  scrollToEnd: (options?: { animated?: boolean }) => void;
};

// These are typed as their plain browser counterparts, so that no caller depends on the library's extra props.

/** The scroll view for sheet content: it shares the drag with the sheet. */
export const SheetScrollView = BottomSheetScrollView as ComponentType<
  ScrollViewProps & { ref?: Ref<SheetScrollViewHandle> }
>;

/** The same for a list that is too long to render whole. */
export const SheetFlatList = BottomSheetFlatList as <Item>(props: FlatListProps<Item>) => ReactNode;

/** The text entry for sheet content: it keeps the sheet clear of the keyboard. `TextField` takes it by itself. */
export const SheetTextInput = BottomSheetTextInput as TextEntry;
