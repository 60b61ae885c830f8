import { StyleSheet, View } from 'react-native';
import type { ChatListViewMode } from '@/core/conversations/list/chatsTab';
import type { ChatListSort } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCircle, IconCircleCheckFilled } from '@/ui/icons';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { ListRow } from '@/ui/list/ListRow';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const SORT_OPTIONS = [
  { value: 'date-desc', textKey: 'common.chatList.filter.mostRecent' },
  { value: 'date-asc', textKey: 'common.chatList.filter.oldestFirst' },
  { value: 'name-asc', textKey: 'common.chatList.filter.ascendingTitle' },
  { value: 'name-desc', textKey: 'common.chatList.filter.descendingTitle' },
] as const;

const VIEW_OPTIONS = [
  { value: 'by-type', textKey: 'common.chatList.filter.byType' },
  { value: 'mixed', textKey: 'common.chatList.filter.mixed' },
] as const;

type Choice<Value> = { selected: Value; onSelect: (value: Value) => void };

export function SortOptionSection({ label, selected, onSelect }: Choice<ChatListSort> & { label: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View>
      <SettingsSectionHeader title={label} />
      <View role="radiogroup" aria-label={label} {...choiceKeyProps}>
        {SORT_OPTIONS.map(({ value, textKey }) => {
          const checked = value === selected;
          const Mark = checked ? IconCircleCheckFilled : IconCircle;
          return (
            <ListRow
              key={value}
              role="radio"
              aria-checked={checked}
              selected={checked}
              leading={<Mark size={20} color={checked ? colors.primary : colors.iconMuted} />}
              title={t(textKey)}
              onPress={() => onSelect(value)}
            />
          );
        })}
      </View>
    </View>
  );
}

export function ViewModeSection({ selected, onSelect }: Choice<ChatListViewMode>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const label = t('common.chatList.filter.view');
  return (
    <View>
      <SettingsSectionHeader title={label} />
      <View role="radiogroup" aria-label={label} {...choiceKeyProps} style={styles.views}>
        {VIEW_OPTIONS.map(({ value, textKey }) => (
          <RadioChoice
            key={value}
            checked={value === selected}
            disabled={false}
            onPress={() => onSelect(value)}
            style={styles.view}
          >
            <AppText color={value === selected ? colors.link : colors.text}>{t(textKey)}</AppText>
          </RadioChoice>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  views: { flexDirection: 'row', gap: spacing.md, marginTop: spacing.xs },
  view: {
    flex: 1,
    minHeight: MIN_TOUCH_TARGET_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
});
