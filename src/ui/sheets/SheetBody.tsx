import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useHomeBarRoom } from '@/ui/keyboard/useHomeBarRoom';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { SheetScrollView } from './sheetContent';
import { sheetScrollContentPadding } from './sheetGeometry';

type Props = ComponentProps<typeof SheetScrollView> & { showsScrollIndicator?: boolean };

/** The scrolling part of a snap sheet. Give it the view's name as its key, so that each view starts at its top. */
export function SheetBody({ children, showsScrollIndicator = false, contentContainerStyle, ...rest }: Props) {
  return (
    <>
      <ScrollFade />
      <SheetScrollView
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={showsScrollIndicator}
        contentContainerStyle={[styles.content, sheetScrollContentPadding(useHomeBarRoom()), contentContainerStyle]}
        {...rest}
      >
        {children}
      </SheetScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  // Any higher, the first control would be under the fade.
  content: { gap: spacing.lg, paddingTop: spacing.sm, paddingHorizontal: spacing.lg },
});
