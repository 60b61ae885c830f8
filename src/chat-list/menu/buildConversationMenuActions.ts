import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import type { AppTheme } from '@/theme/appTheme';
import { IconFolder, IconInfoCircle, IconPencil, IconPin, IconPinnedOff, IconShare, IconTrash } from '@/ui/icons';
import type { PopupMenuItem } from '@/ui/menu/PopupMenu';

export type ConversationMenuAction = PopupMenuItem<ConversationMenuActionKey>;

export function buildConversationMenuActions(
  keys: readonly ConversationMenuActionKey[],
  titles: Record<ConversationMenuActionKey, string>,
  { colors }: AppTheme,
): ConversationMenuAction[] {
  const looks = {
    share: { icon: IconShare, iconColor: colors.success },
    info: { icon: IconInfoCircle, iconColor: colors.primary },
    rename: { icon: IconPencil, iconColor: colors.primary },
    pin: { icon: IconPin, iconColor: colors.accent },
    unpin: { icon: IconPinnedOff, iconColor: colors.accent },
    move: { icon: IconFolder, iconColor: colors.primary },
    delete: { icon: IconTrash, iconColor: colors.palette.red[500], destructive: true },
  };
  return keys.map((key) => ({ id: key, title: titles[key] || key, ...looks[key] }));
}
