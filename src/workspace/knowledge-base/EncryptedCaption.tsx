import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { IconLock } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

type Props = { color: string; /** Shown behind the caption, on the same line. */ more?: string };

export function EncryptedCaption({ color, more }: Props) {
  const { t } = useTranslation();
  const label = t('common.mobileKnowledgebase.encrypted');
  return (
    <View style={styles.line}>
      <IconLock size={14} color={color} />
      <AppText variant="caption" color={color} numberOfLines={1} style={styles.text}>
        {more ? `${label} · ${more}` : label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  text: { flex: 1 },
});
