import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslation } from '@/i18n/useTranslation';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconWifiOff } from '@/ui/icons';
import { HEADER_CIRCLE_BUTTON_SIZE } from '@/ui/layout/layoutRules';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { useOfflineBanner } from './useOfflineBanner';

export function OfflineBanner() {
  const { offline, retrying, retry } = useOfflineBanner();
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  if (!offline) return null;

  return (
    <View role="region" aria-label={t('common.chat.offline.banner')} style={[styles.band, { top }]}>
      <View style={[styles.pill, { backgroundColor: colors.card, borderColor: colors.border }]}>
        <View>
          <IconWifiOff size={15} color={colors.error} />
        </View>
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
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 40,
    alignItems: 'center',
    paddingTop: spacing.sm,
    // The pill is over the header: its back and menu buttons must stay within reach.
    paddingHorizontal: HEADER_CIRCLE_BUTTON_SIZE + spacing.lg,
    pointerEvents: 'box-none',
  },
  pill: {
    maxWidth: '100%',
    minHeight: HEADER_CIRCLE_BUTTON_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
  texts: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
  label: { flexShrink: 1 },
  retry: { maxWidth: '100%', borderRadius: radius.sm },
  retryLabel: { fontWeight: '700' },
});
