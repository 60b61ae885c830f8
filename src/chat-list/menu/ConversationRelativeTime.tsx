import { useSyncExternalStore } from 'react';
import { StyleSheet } from 'react-native';
import { getConversationActivityTimestamp } from '@/core/conversations/activityTime';
import type { Conversation } from '@/core/conversations/types';
import { formatCompactRelativeTime } from '@/core/time/formatCompactRelativeTime';
import { formatDate } from '@/core/time/formatDate';
import { fontSizes } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { subscribeToMinutes } from './minuteClock';

export function ConversationRelativeTime({ conversation }: { conversation: Conversation }) {
  const { colors } = useTheme();
  const timestamp = getConversationActivityTimestamp(conversation);
  const label = useSyncExternalStore(subscribeToMinutes, () => timestamp && formatCompactRelativeTime(timestamp));
  if (!timestamp || !label) return null;
  return (
    <AppText aria-label={formatDate(timestamp)} color={colors.textMuted} style={styles.label}>
      {label}
    </AppText>
  );
}

const styles = StyleSheet.create({ label: { fontSize: fontSizes.rowAge } });
