import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { MEDIA_ICONS } from '@/media-studio/common/mediaIcons';
import { useAppStore } from '@/state/useAppStore';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { AppText } from '@/ui/text/AppText';

const TABS = [
  { key: 'images', Icon: MEDIA_ICONS.image },
  { key: 'music', Icon: MEDIA_ICONS.music },
  { key: 'videos', Icon: MEDIA_ICONS.video },
] as const;

function chooseTab(key: (typeof TABS)[number]['key']): void {
  const { setActiveMediaType, setEnhancedMediaPrompt } = useAppStore.getState();
  setActiveMediaType(key);
  setEnhancedMediaPrompt('');
}

export function MediaTypeTabs() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const active = useAppStore((store) => store.activeMediaType);
  return (
    <View role="radiogroup" aria-label={t('common.mediaStudio.tabs.label')} {...choiceKeyProps} style={styles.row}>
      {TABS.map(({ key, Icon }) => {
        const color = key === active ? colors.link : colors.text;
        return (
          <RadioChoice
            key={key}
            checked={key === active}
            disabled={false}
            onPress={() => chooseTab(key)}
            style={styles.pill}
          >
            <Icon size={16} color={color} />
            <AppText color={color} style={styles.label}>
              {t(`common.mediaStudio.tabs.${key}`)}
            </AppText>
          </RadioChoice>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pill: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  label: { fontWeight: '600' },
});
