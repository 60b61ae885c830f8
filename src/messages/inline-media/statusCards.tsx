import { StyleSheet, View, type ViewProps } from 'react-native';
import { progressBarPercent } from '@/core/media/inline/mediaRunState';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconAlertTriangle, IconCube } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

const ICON_SIZE = 20;

type CardProps = {
  text: string;
  /** It stands for a picture. */
  isPicture: boolean;
};

/** In a picture's place it is as high as the picture, so that nothing around it moves when one takes over. */
function Card({ isPicture = false, children, ...view }: ViewProps & { isPicture?: boolean }) {
  const { colors } = useTheme();
  return (
    <View
      {...view}
      style={[styles.card, isPicture && styles.picture, { backgroundColor: colors.card, borderColor: colors.border }]}
    >
      {children}
    </View>
  );
}

export function ProgressCard({ text, isPicture, progress }: CardProps & { progress?: number }) {
  const { colors } = useTheme();
  const percent = progressBarPercent(progress);
  return (
    <Card accessible isPicture={isPicture}>
      <View style={styles.line}>
        <View aria-hidden>
          <Spinner />
        </View>
        <AppText color={colors.textMuted} numberOfLines={2} style={styles.text}>
          {text}
        </AppText>
      </View>
      {percent !== undefined && (
        <View
          role="progressbar"
          aria-label={text}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={percent}
          style={[styles.track, { backgroundColor: colors.border }]}
        >
          <View style={[styles.fill, { width: `${percent}%`, backgroundColor: colors.primary }]} />
        </View>
      )}
    </Card>
  );
}

export function FailureCard({ text, isPicture, onRetry }: CardProps & { onRetry?: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Card isPicture={isPicture}>
      <View style={styles.line}>
        <IconAlertTriangle size={ICON_SIZE} color={colors.errorText} />
        <AppText numberOfLines={3} style={styles.text}>
          {text}
        </AppText>
      </View>
      {onRetry && (
        <PrimaryButton variant="ghost" onPress={() => onRetry()} style={styles.retry}>
          {t('common.chat.inlineMedia.retry')}
        </PrimaryButton>
      )}
    </Card>
  );
}

export function Model3dCard() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Card>
      <View style={styles.line}>
        <IconCube size={ICON_SIZE} color={colors.primary} />
        <AppText variant="caption" style={styles.text}>
          {t('common.chat.inlineMedia.model3dHint')}
        </AppText>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md, borderWidth: 1, borderRadius: radius.md },
  picture: { aspectRatio: 1 },
  line: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  text: { flex: 1 },
  track: { height: 6, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { height: '100%' },
  retry: { alignSelf: 'flex-start' },
});
