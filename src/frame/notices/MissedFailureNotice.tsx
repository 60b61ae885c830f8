import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconAlertCircle, IconX } from '@/ui/icons';
import { closeMissedFailure, forgetMissedFailures, useMissedFailures } from '@/ui/missedFailures';
import { AppText } from '@/ui/text/AppText';
import { forgetWork } from '@/ui/workUnderWay';
import { NoticePill } from './NoticePill';

/** A window as low as a phone held sideways has no room for more above the composer. */
const LOW_WINDOW = 480;

onSessionEnd(forgetMissedFailures);
onSessionEnd(forgetWork);

/** Shows the newest failure, and the one before it once that is closed. */
export function MissedFailureNotice() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { height } = useWindowDimensions();
  const { failures } = useMissedFailures();
  const newest = failures.at(-1);
  if (!newest) return null;
  const { what, why } = newest;
  const othersCount = failures.length - 1;

  return (
    <NoticePill key={`${what} ${why}`} label={what} icon={IconAlertCircle}>
      <View style={styles.texts}>
        <AlertText variant="caption" numberOfLines={height < LOW_WINDOW ? 3 : 8}>
          {what === why ? what : `${what}\n${why}`}
        </AlertText>
        {othersCount > 0 && (
          <AppText variant="caption" color={colors.textMuted}>
            {t('common.frame.otherFailures', { count: othersCount })}
          </AppText>
        )}
      </View>
      <IconButton
        icon={IconX}
        size={28}
        iconSize={16}
        accessibilityLabel={t('common.ui.close')}
        onPress={() => closeMissedFailure(newest)}
      />
    </NoticePill>
  );
}

const styles = StyleSheet.create({ texts: { flexShrink: 1, maxWidth: 480 } });
