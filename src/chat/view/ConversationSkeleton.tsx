import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { chatColumn } from '@/ui/layout/chatColumn';

const BARS = [
  { alignSelf: 'flex-start', width: '72%', height: 64 },
  { alignSelf: 'flex-end', width: '56%', height: 44 },
  { alignSelf: 'flex-start', width: '84%', height: 96 },
] as const;

export function ConversationSkeleton() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View accessible role="progressbar" aria-label={t('common.chat.turn.loadingConversation')} style={styles.bars}>
      {BARS.map((bar) => (
        <View key={bar.width} style={[styles.bar, bar, { backgroundColor: colors.border }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { ...chatColumn, flex: 1, gap: spacing.lg, padding: spacing.lg },
  bar: { borderRadius: radius.lg, opacity: 0.6 },
});
