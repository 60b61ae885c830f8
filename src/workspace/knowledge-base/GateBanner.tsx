import { StyleSheet, View } from 'react-native';
import type { EditGateReason } from '@/core/knowledgebase/editGate';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconLock } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

export function GateBanner({ reason }: { reason: EditGateReason }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={[styles.banner, { backgroundColor: colors.warningSoft }]}>
      <IconLock size={18} color={colors.warning} />
      <AppText variant="caption" color={colors.warning} style={styles.text}>
        {t(`common.mobileKnowledgebase.gate.${reason}`)}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, padding: spacing.md, borderRadius: radius.md },
  text: { flex: 1 },
});
