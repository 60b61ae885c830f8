import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconLock, IconWorld } from '@/ui/icons';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import type { ShareType } from './useShareLink';

const SHARE_TYPES: readonly ShareType[] = ['private', 'public'];

export const SHARE_TYPE_ICONS = { private: IconLock, public: IconWorld };

type Props = { selected: ShareType; onSelect: (shareType: ShareType) => void };

export function ShareTypeSwitch({ selected, onSelect }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View
      role="radiogroup"
      aria-label={t('common.chatList.shareAudience')}
      {...choiceKeyProps}
      style={[styles.track, { backgroundColor: colors.cardMuted, borderColor: colors.border }]}
    >
      {SHARE_TYPES.map((shareType) => {
        const Icon = SHARE_TYPE_ICONS[shareType];
        const checked = shareType === selected;
        const color = checked ? fixedColors.white : colors.text;
        return (
          <Pressable
            key={shareType}
            role="radio"
            aria-checked={checked}
            hitSlop={{ top: spacing.xs, bottom: spacing.xs }}
            onPress={() => onSelect(shareType)}
            style={[styles.segment, checked && { backgroundColor: colors.primary }]}
          >
            <Icon size={16} color={color} />
            <AppText color={color}>{t(`common.chatList.share.${shareType}`)}</AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { flexDirection: 'row', padding: 2, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  segment: {
    flex: 1,
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    borderRadius: radius.md - 2,
  },
});
