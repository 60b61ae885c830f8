import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Conversation } from '@/core/conversations/types';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { SheetScrollView } from '@/ui/sheets/sheetContent';
import { sheetScrollContentPadding } from '@/ui/sheets/sheetGeometry';
import { AppText } from '@/ui/text/AppText';
import { StatsReport } from './StatsReport';
import { useConversationStats } from './useConversationStats';

export function StatsSheetBody({ conversation }: { conversation: Conversation }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const outcome = useConversationStats(conversation);

  return (
    <>
      <AppText variant="caption" numberOfLines={2} color={colors.textMuted} style={styles.subtitle}>
        {t('common.chatList.stats.subtitle', { title: conversation.title || t('navigation.chat') })}
      </AppText>
      <ScrollFade />
      {/* It holds no control, so a keyboard can only scroll it when it takes the focus itself. */}
      <SheetScrollView tabIndex={0} contentContainerStyle={[styles.content, sheetScrollContentPadding(insets.bottom)]}>
        {!outcome && (
          <View style={styles.loading}>
            <Spinner size="large" />
            <AppText color={colors.textMuted}>{t('common.chatList.stats.loading')}</AppText>
          </View>
        )}
        {outcome && 'failure' in outcome && (
          <InlineError message={failureText(outcome.failure, t('common.chatList.stats.error'))} />
        )}
        {outcome && 'stats' in outcome && <StatsReport stats={outcome.stats} />}
      </SheetScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  subtitle: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm, textAlign: 'center' },
  content: { gap: spacing.xl, paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
  loading: { alignItems: 'center', gap: spacing.md, padding: spacing.xxl },
});
