import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { isStandaloneImageFilename } from '@/core/uploads/processingMode';
import type { ComposerAttachment } from '@/core/uploads/types';
import type { Translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { fontSizes, radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconFile, IconPhoto, IconRefresh, IconX } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

type Props = {
  attachment: ComposerAttachment;
  onLayout: (event: LayoutChangeEvent) => void;
  onRetry: () => void;
  onRemove: () => void;
};

const SMALL_BUTTON = { size: 24, iconSize: 16 };
const ROOM = { top: 10, right: 10, bottom: 10, left: 10 };
/** Half of the gap between the two buttons. */
const ROOM_BESIDE_RETRY = { ...ROOM, left: spacing.xs / 2 };

function chipStatusLabel({ status, error, progress, phase }: ComposerAttachment, t: Translate): string {
  if (status === 'ready') return t('common.chat.uploads.ready');
  if (status === 'error') return error || t('common.chat.uploads.failed');
  if (progress >= 0 && phase === 'uploading') return t('common.chat.uploads.uploadingPercent', { percent: progress });
  return t('common.chat.uploads.processing');
}

export function AttachmentChip({ attachment, onLayout, onRetry, onRemove }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { filename } = attachment.metadata;
  const failed = attachment.status === 'error';
  // This is the inputs' error colour, since the general one is too dark for small text on a dark card.
  const tint = failed ? colors.input.borderError : colors.textMuted;
  const Status = failed ? AlertText : AppText;
  const Icon = isStandaloneImageFilename(filename) ? IconPhoto : IconFile;

  return (
    <View
      role="group"
      aria-label={filename}
      onLayout={onLayout}
      style={[styles.chip, { backgroundColor: colors.card, borderColor: failed ? tint : colors.border }]}
    >
      <Icon size={16} color={tint} style={styles.icon} />
      <View style={styles.texts}>
        <AppText variant="caption" numberOfLines={1} style={styles.name}>
          {filename}
        </AppText>
        <Status variant="caption" numberOfLines={1} color={tint} style={styles.status}>
          {chipStatusLabel(attachment, t)}
        </Status>
        {/* As wide as the longest status, or the chips would move with each upload, and a failed one out of view. */}
        <AppText variant="caption" numberOfLines={1} aria-hidden style={[styles.status, styles.unseen]}>
          {t('common.chat.uploads.uploadingPercent', { percent: 100 })}
        </AppText>
      </View>
      {failed && (
        <IconButton
          {...SMALL_BUTTON}
          hitSlop={ROOM}
          icon={IconRefresh}
          color={colors.primary}
          accessibilityLabel={t('common.chat.uploads.retry')}
          onPress={onRetry}
        />
      )}
      <IconButton
        {...SMALL_BUTTON}
        hitSlop={failed ? ROOM_BESIDE_RETRY : ROOM}
        icon={IconX}
        color={colors.iconMuted}
        accessibilityLabel={t('common.chat.uploads.remove')}
        onPress={onRemove}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: 240,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingVertical: 6,
    paddingLeft: 10,
    paddingRight: 6,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  icon: { flexShrink: 0 },
  texts: { flexShrink: 1, marginLeft: spacing.xs },
  name: { fontSize: fontSizes.chip },
  status: { fontSize: typography.tiny, fontVariant: ['tabular-nums'] },
  unseen: { height: 0, opacity: 0 },
});
