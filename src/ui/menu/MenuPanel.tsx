import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslation } from '@/i18n/useTranslation';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { choiceKeyProps, contextMenuProps } from '@/ui/keyboard/keyboardProps';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { AppText } from '@/ui/text/AppText';
import { scaleWithText } from '@/ui/text/fontScale';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';
import { MenuItemRow, type PopupMenuItem } from './MenuItemRow';
import { placeMenu, type MenuAlign, type Rect } from './placeMenu';

type Props<Id extends string> = {
  anchor: Rect;
  align: MenuAlign;
  items: readonly PopupMenuItem<Id>[];
  title?: string;
  accessibilityLabel?: string;
  onChoose: (id: Id) => void;
  onClose: () => void;
};

const MENU_WIDTH = 232;
const MENU_PADDING = 6;
const EDGE_MARGIN = spacing.sm;

// The gesture that opened the menu may end over it, and the browser's own menu must not come up then.
const withoutBrowserMenu = contextMenuProps(() => undefined);

export function MenuPanel<Id extends string>({
  anchor,
  align,
  items,
  title,
  accessibilityLabel,
  onChoose,
  onClose,
}: Props<Id>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const screen = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // The size is estimated until it has been measured, so that the menu is in place on its first frame.
  const [height, setHeight] = useState((items.length + (title ? 1 : 0)) * MIN_TOUCH_TARGET_SIZE + 2 * MENU_PADDING);
  const bounds = {
    x: insets.left + EDGE_MARGIN,
    y: insets.top + EDGE_MARGIN,
    width: screen.width - insets.left - insets.right - 2 * EDGE_MARGIN,
    height: screen.height - insets.top - insets.bottom - 2 * EDGE_MARGIN,
  };
  const width = Math.min(scaleWithText(MENU_WIDTH), bounds.width);

  return (
    <View style={StyleSheet.absoluteFill} {...withoutBrowserMenu}>
      <Backdrop accessibilityLabel={t('common.ui.closeMenu')} onPress={onClose} />
      <View
        role="menu"
        aria-label={title ?? accessibilityLabel}
        tabIndex={-1}
        {...choiceKeyProps}
        onAccessibilityEscape={onClose}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={[
          styles.panel,
          { width, maxHeight: bounds.height, backgroundColor: colors.card, borderColor: colors.border },
          placeMenu(anchor, { width, height }, bounds, align),
        ]}
      >
        <ScrollView
          bounces={false}
          // An old Android phone doesn't say when the keyboard of a field behind the menu has gone. By default the first
          // tap would be taken for one that hides it.
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.items}
        >
          {title ? (
            <AppText aria-hidden variant="caption" color={colors.textMuted} style={styles.title}>
              {title}
            </AppText>
          ) : null}
          {items.map((item) => (
            <MenuItemRow key={item.id} item={item} onPress={() => onChoose(item.id)} />
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.floating,
  },
  items: { padding: MENU_PADDING },
  title: { paddingHorizontal: spacing.md, paddingVertical: spacing.sm },
});
