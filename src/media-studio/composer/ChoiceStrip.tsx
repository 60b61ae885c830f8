import type { ComponentRef, ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';

export type StripHandle = ComponentRef<typeof ScrollView>;

type Props = { label: string; ref?: Ref<StripHandle>; children: ReactNode };

/** Radio choices in a row that scrolls sideways, from edge to edge of the composer's card. */
export function ChoiceStrip({ label, ref, children }: Props) {
  return (
    <ScrollView ref={ref} horizontal keyboardShouldPersistTaps="handled" scrollsToTop={false} style={styles.strip}>
      <View role="radiogroup" aria-label={label} {...choiceKeyProps} style={styles.row}>
        {children}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -spacing.lg, marginVertical: -spacing.xs },
  row: { flexDirection: 'row', gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: spacing.xs },
});
