import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { NAMESPACE_ICONS } from '@/core/mentions/namespaces';
import type { MentionItem } from '@/core/mentions/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconX } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { resolveMentionIcon } from './resolveMentionIcon';

const ICON_SIZES = { md: 14, sm: 12 };

type Props = {
  mentions: readonly MentionItem[];
  /** Gives every chip a remove button. */
  onRemove?: (id: string) => void;
  size?: 'md' | 'sm';
  style?: StyleProp<ViewStyle>;
};

export function MentionChipsRow({ mentions, onRemove, size = 'md', style }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (mentions.length === 0) return null;

  return (
    <View style={[styles.row, style]}>
      {mentions.map(({ id, title, icon, namespace }) => {
        const Icon = resolveMentionIcon(icon || NAMESPACE_ICONS[namespace]);
        return (
          <View
            key={id}
            style={[styles.chip, styles[size], { backgroundColor: colors.card, borderColor: colors.border }]}
          >
            <View>
              <Icon size={ICON_SIZES[size]} color={colors.primary} />
            </View>
            <AppText variant="caption" numberOfLines={1} style={styles.title}>
              {title}
            </AppText>
            {onRemove && (
              <Pressable
                role="button"
                aria-label={t('common.chat.messages.removeMention', { title })}
                hitSlop={8}
                onPress={() => onRemove(id)}
              >
                <IconX size={ICON_SIZES[size]} color={colors.iconMuted} />
              </Pressable>
            )}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  md: { paddingHorizontal: 10, paddingVertical: 5 },
  sm: { paddingHorizontal: 8, paddingVertical: 3 },
  title: { flexShrink: 1 },
});
