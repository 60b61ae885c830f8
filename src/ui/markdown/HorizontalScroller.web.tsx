import { StyleSheet } from 'react-native';
import { hasLastingScrollbars } from '@/ui/layout/lastingScrollbars';
import { Box, createStyleResolver } from './elements.web';
import type { HorizontalScrollerProps } from './HorizontalScroller';

/** A browser's `ScrollView` is always a composited layer, and every frame of a long answer would pay for dozens. */
export function HorizontalScroller({ label, direction, style, children }: HorizontalScrollerProps) {
  return (
    <div role="group" aria-label={label} dir={direction} tabIndex={0} {...frameProps(style)}>
      <Box style={styles.content}>{children}</Box>
    </div>
  );
}

// Nothing stretches to the frame's height: content that does is laid out again, every row of it, whenever it grows.
const frame = {
  display: 'flex',
  alignItems: 'flex-start',
  minWidth: 0,
  borderWidth: 0,
  borderStyle: 'solid',
  overflowX: 'auto',
  overflowY: 'hidden',
  // A mouse has nothing else to scroll sideways with.
  scrollbarWidth: hasLastingScrollbars && matchMedia('(pointer: fine)').matches ? 'thin' : 'none',
  contain: 'content',
} as const;

const styles = StyleSheet.create({ frame, content: { flexDirection: 'row', flexGrow: 1, alignItems: 'flex-start' } });
const frameProps = createStyleResolver(styles.frame);
