import type { ComponentProps } from 'react';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';

export const ACTION_SIZE = 36;
/** `right` counts only for the last action in the row: the others have it covered by the next one. */
export const ACTION_HIT_SLOP = { top: 4, bottom: 4, right: 8 };
export const ACTION_ICON_SIZE = 18;

/** One of the small buttons under an answer. */
export function ActionButton(props: ComponentProps<typeof IconButton>) {
  const { colors } = useTheme();
  return (
    <IconButton
      size={ACTION_SIZE}
      hitSlop={ACTION_HIT_SLOP}
      iconSize={ACTION_ICON_SIZE}
      color={colors.iconMuted}
      {...props}
    />
  );
}
