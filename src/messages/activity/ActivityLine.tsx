import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { fontSizes, opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LabelledIcon } from '@/ui/artwork/LabelledIcon';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconAlertTriangle, IconCheck, IconChevronDown, IconChevronRight, type IconComponent } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const ICON_SIZE = 16;

type Props = {
  /** "running" shows a spinner, "error" a warning and any other a check mark. */
  status?: string;
  icon?: IconComponent;
  iconColor?: string;
  title: string;
  detail?: string;
  duration?: string;
  expanded?: boolean;
  hasChevron?: boolean;
  onPress?: () => void;
};

function StatusMark({ status }: { status: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (status === 'error') {
    const label = t('common.chat.activity.row.failed');
    return <LabelledIcon icon={IconAlertTriangle} label={label} size={ICON_SIZE} color={colors.error} />;
  }
  return (
    <View aria-hidden style={styles.mark}>
      {status === 'running' ? (
        <Spinner style={styles.spinner} />
      ) : (
        <IconCheck size={ICON_SIZE} color={colors.success} />
      )}
    </View>
  );
}

/** One line of the activity card. Its props are plain values, so streamed words don't render it again. */
export const ActivityLine = memo(function ActivityLine(props: Props) {
  const { status, icon: Icon, iconColor, title, detail, duration, expanded, hasChevron, onPress } = props;
  const { colors } = useTheme();
  const Chevron = expanded ? IconChevronDown : IconChevronRight;

  return (
    <Pressable
      role="button"
      aria-expanded={expanded}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      {status !== undefined && <StatusMark status={status} />}
      {Icon && <Icon size={ICON_SIZE} color={iconColor ?? colors.iconMuted} />}
      <AppText variant="caption" numberOfLines={2} style={styles.title}>
        {/* In an element of its own, the title can still change after a browser has translated the page. */}
        <AppText variant="caption">{title}</AppText>
        {detail ? <AppText variant="caption" color={colors.textMuted}>{` · ${detail}`}</AppText> : null}
      </AppText>
      {duration ? (
        <AppText color={colors.textFaint} style={styles.duration}>
          {duration}
        </AppText>
      ) : null}
      {hasChevron && <Chevron size={ICON_SIZE} color={colors.iconMuted} />}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  line: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radius.md,
  },
  pressed: { opacity: opacity.pressed },
  mark: { width: ICON_SIZE, height: ICON_SIZE, alignItems: 'center', justifyContent: 'center' },
  spinner: { transform: [{ scale: 0.8 }] },
  title: { flex: 1 },
  duration: { fontSize: fontSizes.chip },
});
