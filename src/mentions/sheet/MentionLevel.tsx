import { StyleSheet, View } from 'react-native';
import { rowAction } from '@/core/mentions/browser/browserRows';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { useTranslation } from '@/i18n/useTranslation';
import type { MentionBrowser } from '@/mentions/browser/useMentionBrowser';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { Spinner } from '@/ui/feedback/Spinner';
import { MentionRow } from './MentionRow';
import { RowList } from './RowList';

type Props = { browser: MentionBrowser; onItemPress: (item: MentionBrowserItem) => void };

/** The body of the sheet while a namespace is open. */
export function MentionLevel({ browser: { state, visibleItems, retry }, onItemPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();

  if (state.loading) return <Spinner style={styles.notice} />;
  if (state.error) {
    return (
      <View style={styles.notice}>
        <AlertText color={colors.errorText} style={styles.error}>
          {state.error}
        </AlertText>
        <PrimaryButton variant="secondary" onPress={() => void retry()} style={styles.retry}>
          {t('common.chat.mentions.retry')}
        </PrimaryButton>
      </View>
    );
  }
  if (visibleItems.length === 0) {
    const text = t(`common.chat.mentions.${state.searchQuery.trim() ? 'noResults' : 'empty'}`);
    return <EmptyNotice role="status">{text}</EmptyNotice>;
  }
  return (
    <RowList
      // Each level and each query starts at the top.
      key={`${state.levels.length}:${state.searchQuery}`}
      rows={visibleItems}
      renderRow={(item) => {
        const action = rowAction(item);
        return (
          <MentionRow
            title={item.title}
            subtitle={item.subtitle}
            icon={item.icon}
            badge={item.badge}
            accented={action === 'pick'}
            opensLevel={action === 'open'}
            onPress={action === 'none' ? undefined : () => onItemPress(item)}
          />
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: spacing.md, padding: spacing.xl },
  error: { textAlign: 'center' },
  retry: { paddingHorizontal: spacing.xl, borderRadius: radius.pill },
});
