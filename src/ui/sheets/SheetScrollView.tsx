import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { useRef, type ComponentRef, type ComponentType, type Ref } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';
import { useKeepFieldVisible } from '@/ui/keyboard/useKeepFieldVisible';

type Handle = ComponentRef<typeof ScrollView>;

// Typed as its plain browser counterpart, so that no caller depends on the library's extra props.
const LibraryScrollView = BottomSheetScrollView as ComponentType<ScrollViewProps & { ref?: Ref<Handle> }>;

/** The scroll view for sheet content: it shares the drag with the sheet, and keeps the field with the focus in sight. */
export function SheetScrollView(props: ScrollViewProps) {
  const scrollView = useRef<Handle>(null);
  return <LibraryScrollView ref={scrollView} {...useKeepFieldVisible(scrollView)} {...props} />;
}
