import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertDialog } from '@/ui/feedback/AlertDialog';
import { ConfirmDialog } from '@/ui/feedback/ConfirmDialog';
import { IconDots, IconInfoCircle, IconPin, IconShare, IconTrash } from '@/ui/icons';
import { PopupMenu, type PopupMenuItem } from '@/ui/menu/PopupMenu';
import { AppText } from '@/ui/text/AppText';
import { Row, Section } from './Section';

const ITEMS: PopupMenuItem[] = [
  { id: 'info', title: 'Info', icon: IconInfoCircle },
  { id: 'share', title: 'Share', icon: IconShare, disabled: true },
  { id: 'pin', title: 'Pin to sidebar', icon: IconPin },
  { id: 'delete', title: 'Delete chat', icon: IconTrash, destructive: true },
];

export function MenuSection() {
  const { colors } = useTheme();
  const [action, setAction] = useState('none');
  const clear = () => setAction('none');
  return (
    <Section title="PopupMenu, ConfirmDialog, AlertDialog">
      <Row>
        <PopupMenu
          trigger="longPress"
          items={ITEMS}
          onSelect={setAction}
          onPress={() => setAction('open')}
          style={[styles.anchor, styles.chat, { backgroundColor: colors.backgroundAlt }]}
        >
          <AppText>Hold or right-click me</AppText>
        </PopupMenu>
        <PopupMenu align="end" accessibilityLabel="More" items={ITEMS} onSelect={setAction} style={styles.anchor}>
          <IconDots size={20} color={colors.icon} />
        </PopupMenu>
      </Row>
      <AppText variant="caption" color={colors.textMuted}>
        Action: {action}
      </AppText>
      <ConfirmDialog
        visible={action === 'delete'}
        title="Delete chat?"
        message="“Trip to Lisbon” will be deleted for good, on all your devices."
        confirmLabel="Delete"
        destructive
        onConfirm={clear}
        onCancel={clear}
      />
      <AlertDialog visible={action === 'info'} title="Trip to Lisbon" message="12 messages" onClose={clear} />
    </Section>
  );
}

const styles = StyleSheet.create({
  anchor: { padding: spacing.md, borderRadius: radius.md },
  chat: { flex: 1 },
});
