import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { systemBrowser } from '@/platform/systemBrowser/systemBrowser';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconExternalLink } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

type Props = {
  /** What the user has to do on the web portal. */
  message: string;
  /** The host to show and the page to open; null until the portal's address has been read. */
  portal: { host: string; url: string } | null;
};

export function WebPortalNoticeView({ message, portal }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [refused, setRefused] = useState(false);

  const open = async () => {
    if (!portal) return;
    try {
      await systemBrowser.open(portal.url);
      setRefused(false);
    } catch {
      setRefused(true);
    }
  };

  return (
    <View style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}>
      <IconExternalLink size={20} color={colors.iconMuted} />
      <AppText style={styles.wide}>{message}</AppText>
      <AppText variant="caption" color={colors.textMuted}>
        {portal?.host ?? ' '}
      </AppText>
      <PrimaryButton variant="secondary" disabled={!portal} onPress={() => void open()}>
        {t('common.mobileSettings.webPortal.open')}
      </PrimaryButton>
      {refused && (
        <AlertText variant="caption" color={colors.errorText}>
          {t('common.mobileSettings.webPortal.openFailed')}
        </AlertText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'flex-start',
    gap: 10,
    padding: spacing.lg,
    borderRadius: 14,
    borderWidth: StyleSheet.hairlineWidth,
  },
  wide: { alignSelf: 'stretch' },
});
