import { useId, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable, type PressableProps } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const HOVER_ALPHA = '0D';

export type ListRowProps = Omit<PressableProps, 'children' | 'style' | 'disabled' | 'onPress'> & {
  leading?: ReactNode;
  title: string;
  titleLines?: number;
  titleStyle?: StyleProp<TextStyle>;
  /** A text becomes the muted second line; any other node is rendered as it is. */
  detail?: ReactNode;
  detailLines?: number;
  /** Must hold no control: a screen reader reaches none inside a button. */
  trailing?: ReactNode;
  /** Leave it out on rows that can't be selected. */
  selected?: boolean;
  disabled?: boolean;
  /** Without a handler, the row is plain content and not a button. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** The row of every list: in sheets, in the sidebar and on screens. */
export function ListRow(props: ListRowProps) {
  const { leading, title, titleLines = 2, titleStyle, detail, detailLines = 2, trailing, ...row } = props;
  const { selected, disabled = false, onPress, style, ...pressable } = row;
  const { colors } = useTheme();
  const { hovered, ...hoverProps } = useHoverable();
  const detailId = useId();
  const detailText = typeof detail === 'string' ? detail : '';

  const content = (
    <>
      {leading}
      <View style={styles.texts}>
        <AppText numberOfLines={titleLines} style={titleStyle}>
          {title}
        </AppText>
        {detailText ? (
          <AppText
            id={detailId}
            variant="caption"
            color={selected ? colors.text : colors.textMuted}
            numberOfLines={detailLines}
          >
            {detailText}
          </AppText>
        ) : (
          detail || null
        )}
      </View>
      {trailing}
    </>
  );
  if (!onPress) return <View style={[styles.row, disabled && styles.disabled, style]}>{content}</View>;

  // A radio, a checkbox or the current page states its selection in its own attribute.
  const isToggle = !pressable.role && !('aria-current' in pressable);
  return (
    <Pressable
      role="button"
      accessibilityState={{ selected, disabled }}
      aria-pressed={isToggle ? selected : undefined}
      {...hoverProps}
      disabled={disabled}
      onPress={onPress}
      // A name of its own keeps the second line from being read.
      {...(pressable['aria-label'] && detailText && { 'aria-describedby': detailId, accessibilityHint: detailText })}
      {...pressable}
      style={({ pressed }) => [
        styles.row,
        style,
        hovered && !disabled && { backgroundColor: colors.primary + HOVER_ALPHA },
        selected && { backgroundColor: colors.primarySoft },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    // Most lists put each row into a box that would clip a ring around it.
    outlineOffset: -2,
  },
  texts: { flex: 1, gap: 2 },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
