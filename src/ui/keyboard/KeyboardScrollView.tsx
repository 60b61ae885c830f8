import type { ComponentRef, Ref } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView, type KeyboardAwareScrollViewRef } from 'react-native-keyboard-controller';
import { spacing } from '@/theme/scales';

type Props = ScrollViewProps & { ref?: Ref<ComponentRef<typeof ScrollView>> };

/** The scroll view of a page with fields: it keeps the focused one above the keyboard. */
export function KeyboardScrollView({ ref, ...props }: Props) {
  return (
    <KeyboardAwareScrollView
      ref={ref as Ref<KeyboardAwareScrollViewRef>}
      bottomOffset={spacing.xl}
      // Otherwise the page goes back to where the keyboard came up, and what was written further down is out of sight.
      disableScrollOnKeyboardHide
      {...props}
    />
  );
}
