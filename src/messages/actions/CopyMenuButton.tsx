import { StyleSheet } from 'react-native';
import { buildCopyMenuActions, handleCopyMenuAction } from '@/core/message-list/assistantActions';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconFileText, IconMarkdown, type IconComponent } from '@/ui/icons';
import { useHoverable } from '@/ui/layout/useHoverable';
import { PopupMenu } from '@/ui/menu/PopupMenu';
import { ACTION_HIT_SLOP, ACTION_ICON_SIZE, ACTION_SIZE } from './ActionButton';

const ICONS = { 'doc.text': IconFileText, 'doc.richtext': IconMarkdown };

type Props = { icon: IconComponent; label: string; onPlain: () => void; onMarkdown: () => void };

/** The copy button of the advanced view, which asks for plain text or markdown. */
export function CopyMenuButton({ icon: Icon, label, onPlain, onMarkdown }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  const items = buildCopyMenuActions({
    plain: t('common.chat.messageActions.copyPlain'),
    markdown: t('common.chat.messageActions.copyMarkdown'),
  }).map(({ id, title, image }) => ({ id, title, icon: ICONS[image] }));

  return (
    <PopupMenu
      aria-label={label}
      title={t('common.chat.messageActions.copySheetTitle')}
      items={items}
      onSelect={(id) => handleCopyMenuAction(id, { onPlain, onMarkdown })}
      hitSlop={ACTION_HIT_SLOP}
      {...hoverHandlers}
      style={({ pressed }) => [styles.button, (hovered || pressed) && styles.active]}
    >
      <Icon size={ACTION_ICON_SIZE} color={colors.iconMuted} />
    </PopupMenu>
  );
}

const styles = StyleSheet.create({
  button: {
    width: ACTION_SIZE,
    height: ACTION_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  active: { backgroundColor: fixedColors.hoverWash },
});
