import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import type { TextDirection } from '@/core/markdown/textDirection';

export type HorizontalScrollerProps = {
  label: string;
  direction?: TextDirection;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A frame as wide as the message, for content that must not wrap. It takes the focus so that arrow keys pan it. */
export function HorizontalScroller({ label, direction, style, children }: HorizontalScrollerProps) {
  return (
    <ScrollView
      horizontal
      role="group"
      aria-label={label}
      tabIndex={0}
      showsHorizontalScrollIndicator={false}
      scrollsToTop={false}
      // An Android phone would pull a touched text into view, also while the finger selects a word in it.
      scrollsChildToFocus={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.frame, style, { direction }]}
      contentContainerStyle={styles.content}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ frame: { flexGrow: 0 }, content: { flexGrow: 1 } });
