import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ChatListTab } from '@/chat-list/chatListPreferences';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors, shadows } from '@/theme/fixedColors';
import { opacity, radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconClock, IconFolder, IconMessageCircleFilled } from '@/ui/icons';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { CHAT_LIST_PILL_BOTTOM_PAD, CHAT_LIST_PILL_HEIGHT } from './pillLayout';

const SEGMENTS = [
  { tab: 'recents', Icon: IconClock },
  { tab: 'folders', Icon: IconFolder },
  { tab: 'chats', Icon: IconMessageCircleFilled },
] as const;

type Props = { activeTab: ChatListTab; onTabChange: (tab: ChatListTab) => void };

export function ChatListPillNav({ activeTab, onTabChange }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const bottom = Math.max(useSafeAreaInsets().bottom, CHAT_LIST_PILL_BOTTOM_PAD);
  return (
    <View
      role="tablist"
      {...choiceKeyProps}
      style={[styles.pill, { bottom, backgroundColor: colors.card, borderColor: colors.border }]}
    >
      {SEGMENTS.map(({ tab, Icon }) => {
        const selected = tab === activeTab;
        const color = selected ? colors.textStrong : colors.textMuted;
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={selected}
            onPress={() => onTabChange(tab)}
            style={({ pressed }) => [styles.segment, selected && styles.selected, pressed && styles.pressed]}
          >
            <Icon size={20} color={color} />
            <AppText color={color} style={styles.label}>
              {t(`common.chatList.tabs.${tab}`)}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    // Above the list also while that is raised for a drag.
    zIndex: 3,
    alignSelf: 'center',
    minHeight: CHAT_LIST_PILL_HEIGHT,
    flexDirection: 'row',
    padding: spacing.xs,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
  segment: {
    minWidth: 84,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  selected: { backgroundColor: fixedColors.hoverWash },
  pressed: { opacity: opacity.pressed },
  label: { fontSize: typography.tiny, fontWeight: '600' },
});
