import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { opacity, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconDownload, IconPencil, IconPlaylistAdd, IconShare, IconTrash } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

const ACTIONS = ['save', 'share', 'rename', 'collection', 'delete'] as const;
const ICONS = {
  save: IconDownload,
  share: IconShare,
  rename: IconPencil,
  collection: IconPlaylistAdd,
  delete: IconTrash,
};

export type MediaAction = (typeof ACTIONS)[number];

type Props = { busyAction: MediaAction | undefined; onAction: (action: MediaAction) => void };

export function MediaActionsBar(props: Props) {
  return (
    <View style={styles.bar}>
      {ACTIONS.map((action) => (
        <ActionButton key={action} action={action} {...props} />
      ))}
    </View>
  );
}

function ActionButton({ action, busyAction, onAction }: Props & { action: MediaAction }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const surface = useCardSurface();
  const Icon = ICONS[action];
  const isBusy = busyAction === action;
  const isDelete = action === 'delete';
  return (
    <Pressable
      role="button"
      aria-busy={isBusy}
      disabled={busyAction !== undefined}
      onPress={() => onAction(action)}
      style={({ pressed }) => [surface, styles.button, (pressed || (busyAction && !isBusy)) && styles.dimmed]}
    >
      {isBusy ? (
        <ActivityIndicator aria-hidden size="small" color={colors.primary} style={styles.spinner} />
      ) : (
        <Icon size={18} color={isDelete ? colors.errorText : colors.icon} />
      )}
      <AppText color={isDelete ? colors.errorText : colors.textMuted} style={styles.label}>
        {t(`common.mediaStudio.detail.${action}Short`)}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  button: {
    flexGrow: 1,
    minWidth: 60,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    padding: 2,
  },
  spinner: { height: 18 },
  label: { fontSize: typography.tiny },
  dimmed: { opacity: opacity.disabled },
});
