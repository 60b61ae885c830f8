import { StyleSheet, View } from 'react-native';
import { useUserProfile } from '@/auth/useUserProfile';
import { portalDisplayHost } from '@/core/portal/portalWebAddress';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useBaseUrl } from '@/settings/useBaseUrl';
import { fontSizes, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { AppText } from '@/ui/text/AppText';

const TEXTS = 'common.mobileSettings.profile';
const AVATAR_SIZE = 72;

export function ProfileScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { displayName, email, initial } = useUserProfile();
  const baseUrl = useBaseUrl();
  const fields = [
    { label: t(`${TEXTS}.name`), value: displayName },
    { label: t(`${TEXTS}.email`), value: email },
    { label: t(`${TEXTS}.portal`), value: baseUrl && portalDisplayHost(baseUrl) },
  ];

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.profile')}>
      <View style={styles.identity}>
        <View aria-hidden style={[styles.avatar, { backgroundColor: colors.primarySoft }]}>
          <AppText color={colors.primary} maxFontSizeMultiplier={1} style={styles.initial}>
            {initial}
          </AppText>
        </View>
        {displayName ? (
          <AppText variant="title" style={styles.name}>
            {displayName}
          </AppText>
        ) : null}
      </View>
      <SettingsSection title={t(`${TEXTS}.accountSection`)}>
        <SettingsGroup dividerInset={0}>
          {fields.map(({ label, value }) => (
            <View key={label} accessible style={styles.field}>
              <AppText variant="caption" color={colors.textMuted}>
                {label}
              </AppText>
              <AppText selectable>{value || '—'}</AppText>
            </View>
          ))}
        </SettingsGroup>
        <SettingsFootnote>{t(`${TEXTS}.readOnlyHelp`)}</SettingsFootnote>
      </SettingsSection>
    </SettingsFrame>
  );
}

const styles = StyleSheet.create({
  identity: { alignItems: 'center', gap: spacing.md },
  avatar: {
    width: AVATAR_SIZE,
    height: AVATAR_SIZE,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  initial: { fontSize: fontSizes.largeTitle, fontWeight: '800' },
  name: { fontWeight: '700', textAlign: 'center' },
  field: { gap: 2, paddingVertical: spacing.md },
});
