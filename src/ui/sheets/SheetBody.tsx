import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { SheetScrollView } from './sheetContent';
import { sheetScrollContentPadding } from './sheetGeometry';

type Props = { children: ReactNode; showsScrollIndicator?: boolean };

/** The scrolling part of a snap sheet. Give it the view's name as its key, so that each view starts at its top. */
export function SheetBody({ children, showsScrollIndicator = false }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <SheetScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={showsScrollIndicator}
      contentContainerStyle={[styles.content, sheetScrollContentPadding(bottom)]}
    >
      {children}
    </SheetScrollView>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg, paddingTop: spacing.xs, paddingHorizontal: spacing.lg },
});
