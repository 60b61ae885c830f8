import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { SheetScrollView } from '@/ui/sheets/sheetContent';
import { sheetScrollContentPadding } from '@/ui/sheets/sheetGeometry';

/** The scrolling body of the sheets about a message. It takes the focus, so that a keyboard can scroll plain text. */
export function MessageSheetBody(props: ComponentProps<typeof SheetScrollView>) {
  const insets = useSafeAreaInsets();
  return (
    <SheetScrollView
      tabIndex={0}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.content, sheetScrollContentPadding(insets.bottom)]}
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.xs },
});
