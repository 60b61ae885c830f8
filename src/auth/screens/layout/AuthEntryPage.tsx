import type { ComponentRef, ReactNode, Ref } from 'react';
import { type ScrollView, StyleSheet, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconChevronLeft } from '@/ui/icons';
import { KeyboardScrollView } from '@/ui/keyboard/KeyboardScrollView';
import {
  AUTH_ENTRY_BACK_LEADING_INSET,
  AUTH_ENTRY_TOP_ROW_MIN_HEIGHT,
  COMPACT_SCROLL_PADDING_BOTTOM_EXTRA,
  CTA_SIDE_INSET,
} from './authEntryLayout';

type Props = {
  onBack?: () => void;
  /** Rendered at the end of the top row. */
  trailing?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
  scrollRef?: Ref<ComponentRef<typeof ScrollView>>;
  onTopRowLayout?: ViewProps['onLayout'];
  onFillLayout?: ViewProps['onLayout'];
  children: ReactNode;
};

/**
 * The top row and the fill area below it. Every arrangement is a style of this one scroll area: a second tree would
 * rebuild the form, and lose what was typed, whenever the keyboard comes or the device is turned.
 */
export function AuthEntryPage({
  onBack,
  trailing,
  contentStyle,
  scrollRef,
  onTopRowLayout,
  onFillLayout,
  children,
}: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const safeArea = { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right };
  const paddingBottom = insets.bottom + COMPACT_SCROLL_PADDING_BOTTOM_EXTRA;

  return (
    <View role="main" style={[styles.fill, safeArea, { backgroundColor: colors.backgroundAlt }]}>
      <View onLayout={onTopRowLayout} style={styles.topRow}>
        {onBack && (
          <IconButton
            repeats="back"
            icon={IconChevronLeft}
            accessibilityLabel={t('common.back')}
            size={44}
            iconSize={28}
            hitSlop={12}
            color={colors.authEntry.backIconColor}
            onPress={onBack}
          />
        )}
        <View style={styles.fill} />
        {trailing}
      </View>
      <KeyboardScrollView
        ref={scrollRef}
        onLayout={onFillLayout}
        alwaysBounceVertical={false}
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        contentContainerStyle={[styles.content, { paddingBottom }, contentStyle]}
      >
        {children}
      </KeyboardScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  topRow: {
    minHeight: AUTH_ENTRY_TOP_ROW_MIN_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: AUTH_ENTRY_BACK_LEADING_INSET,
  },
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: CTA_SIDE_INSET },
});
