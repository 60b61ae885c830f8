import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { SheetBody } from '@/ui/sheets/SheetBody';

/** The body of the sheets about a message. It takes the focus, so that a keyboard can scroll plain text. */
export function MessageSheetBody(props: ComponentProps<typeof SheetBody>) {
  return <SheetBody showsScrollIndicator tabIndex={0} contentContainerStyle={styles.content} {...props} />;
}

const styles = StyleSheet.create({ content: { gap: spacing.md } });
