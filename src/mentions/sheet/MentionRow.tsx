import { createElement } from 'react';
import { resolveMentionIcon } from '@/messages/resolveMentionIcon';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';

type Props = {
  title: string;
  subtitle?: string;
  icon?: string;
  badge?: string;
  /** Tints the icon in the primary colour. */
  accented: boolean;
  opensLevel: boolean;
  onPress?: () => void;
};

export function MentionRow({ title, subtitle, icon, badge, accented, opensLevel, onPress }: Props) {
  const { colors } = useTheme();
  return (
    <ListRow
      aria-label={title}
      leading={createElement(resolveMentionIcon(icon), { size: 20, color: accented ? colors.primary : colors.icon })}
      title={title}
      titleLines={1}
      detail={subtitle}
      detailLines={1}
      trailing={
        <>
          {badge ? (
            <AppText variant="caption" color={colors.textMuted} numberOfLines={1}>
              {badge}
            </AppText>
          ) : null}
          {opensLevel && <IconChevronRight size={18} color={colors.iconMuted} />}
        </>
      }
      onPress={onPress}
    />
  );
}
