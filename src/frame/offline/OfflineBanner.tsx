import { StyleSheet, View } from 'react-native';
import { NoticePill } from '@/frame/notices/NoticePill';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconWifiOff } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { useOfflineBanner } from './useOfflineBanner';

export function OfflineBanner() {
  const { offline, retrying, retry } = useOfflineBanner();
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (!offline) return null;

  return (
    <NoticePill label={t('common.chat.offline.banner')} icon={IconWifiOff}>
      <View style={styles.texts}>
        <AlertText variant="caption" style={styles.label}>
          {t('common.chat.offline.banner')}
        </AlertText>
        {retrying ? (
          <Spinner />
        ) : (
          <Pressable role="button" hitSlop={8} onPress={retry} style={styles.retry}>
            <AppText variant="caption" color={colors.link} style={styles.retryLabel}>
              {t('common.chat.offline.retry')}
            </AppText>
          </Pressable>
        )}
      </View>
    </NoticePill>
  );
}

const styles = StyleSheet.create({
  texts: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
  label: { flexShrink: 1 },
  retry: { maxWidth: '100%', borderRadius: radius.sm },
  retryLabel: { fontWeight: '700' },
});
