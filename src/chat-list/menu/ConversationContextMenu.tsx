import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import { LONGEST_TAP_MS } from '@/core/conversations/list/rowGesture';
import { useTheme } from '@/theme/useAppTheme';
import { useHoverable } from '@/ui/layout/useHoverable';
import { PopupMenu, type PopupMenuOpener } from '@/ui/menu/PopupMenu';
import type { ConversationMenuAction } from './buildConversationMenuActions';

const HOVER_ALPHA = '0D';

type Props = {
  actions: readonly ConversationMenuAction[];
  /** The row of the open conversation. */
  selected?: boolean;
  onMenuAction: (key: ConversationMenuActionKey) => void;
  onPress: () => void;
  rowStyle?: StyleProp<ViewStyle>;
  opener?: Ref<PopupMenuOpener>;
  children: ReactNode;
};

/** A conversation's row: a tap opens the conversation; a long press, a right click or the menu key opens its menu. */
export function ConversationContextMenu({
  actions,
  selected,
  onMenuAction,
  onPress,
  rowStyle,
  opener,
  children,
}: Props) {
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  return (
    <PopupMenu
      trigger="longPress"
      delayLongPress={LONGEST_TAP_MS}
      opener={opener}
      items={actions}
      onSelect={onMenuAction}
      onPress={onPress}
      // Phones read `accessibilityState`, browsers read the ARIA attribute.
      accessibilityState={{ selected }}
      aria-current={selected ? 'true' : undefined}
      {...hoverHandlers}
      style={({ pressed }) => [rowStyle, (hovered || pressed) && { backgroundColor: colors.primary + HOVER_ALPHA }]}
    >
      {children}
    </PopupMenu>
  );
}
