import { StyleSheet, View } from 'react-native';
import type { OrvaneMetadata } from '@/core/orvane/types';
import type { Translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { opacity, radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { AppText } from '@/ui/text/AppText';

type Check = {
  metadata: OrvaneMetadata | null;
  loading?: boolean;
  /** After a failed check the metadata is empty, which doesn't mean that the text is harmless. */
  checkFailed?: boolean;
};

type Props = Check & { visible: boolean; onConfirm: () => void; onCancel: () => void };

const MAX_LISTED_ENTITIES = 12;

function describeCheck({ metadata, loading, checkFailed }: Check, t: Translate): string {
  if (loading) return t('common.chat.orvane.detecting');
  if (checkFailed) return t('common.chat.turn.privacyCheckFailed');
  const count = metadata?.entitiesDetected ?? metadata?.entities.length ?? 0;
  return count > 0 ? t('common.chat.orvane.entitiesFound', { count }) : t('common.chat.orvane.noEntities');
}

/** What the privacy check found in a message, which goes out only on "Send". */
export function OrvanePreviewSheet({ visible, onConfirm, onCancel, ...check }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const title = t('common.chat.orvane.previewTitle');
  const entities = check.loading ? [] : (check.metadata?.entities.slice(0, MAX_LISTED_ENTITIES) ?? []);

  return (
    <BottomSheetShell
      visible={visible}
      onClose={onCancel}
      sheetBackgroundColor={colors.card}
      accessibilityLabel={title}
    >
      <View style={styles.content}>
        <AlertText variant="screenTitle" role="heading">
          {title}
        </AlertText>
        <AppText color={colors.textMuted}>{describeCheck(check, t)}</AppText>
        {entities.length > 0 && (
          <View role="list" style={styles.entities}>
            {entities.map(({ type, text }, index) => (
              <View key={index} role="listitem" style={[styles.entity, { borderColor: colors.border }]}>
                <AppText color={colors.textMuted} style={styles.type}>
                  {type}
                </AppText>
                <AppText numberOfLines={2}>{text}</AppText>
              </View>
            ))}
          </View>
        )}
        <View style={styles.buttons}>
          <PrimaryButton variant="ghost" onPress={() => onCancel()} style={styles.button}>
            {t('common.back')}
          </PrimaryButton>
          <PrimaryButton
            disabled={check.loading}
            onPress={() => onConfirm()}
            style={[styles.button, check.loading && styles.waiting]}
          >
            {t('common.chat.orvane.confirmSend')}
          </PrimaryButton>
        </View>
      </View>
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
  entities: { gap: spacing.sm },
  entity: {
    gap: 2,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  type: { fontSize: typography.tiny, fontWeight: '700', textTransform: 'uppercase' },
  buttons: { flexDirection: 'row', gap: spacing.md, marginTop: spacing.xs },
  button: { flex: 1 },
  waiting: { opacity: opacity.disabled },
});
