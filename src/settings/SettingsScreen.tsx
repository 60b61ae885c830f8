import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/auth/useAuth';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppearanceSync } from '@/state/preferences/useAppearanceSync';
import { useLanguageSync } from '@/state/preferences/useLanguageSync';
import { spacing } from '@/theme/scales';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { SETTINGS_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { Screen } from '@/ui/layout/Screen';
import { AppearanceSelector } from '@/ui/settings/AppearanceSelector';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { useAction } from '@/ui/useAction';
import { AppVersionFootnote } from './tab/AppVersionFootnote';
import { SettingsRows } from './tab/SettingsRows';

export function SettingsScreen() {
  const { t } = useTranslation();
  useLanguageSync();
  return (
    <Screen
      fixedHeader
      title={t('common.mobileSettings.title')}
      leading={<DrawerToggleButton />}
      maxContentWidth={SETTINGS_CONTENT_MAX_WIDTH}
    >
      <SettingsRows />
      <AppearanceSection />
      <SignOutButton />
      <AppVersionFootnote />
    </Screen>
  );
}

function AppearanceSection() {
  const { t } = useTranslation();
  const { mode, setAppearance, isSaving, saveError } = useAppearanceSync();
  return (
    <View style={styles.appearance}>
      <SettingsSectionHeader title={t('common.mobileSettings.sections.appearance')} />
      <AppearanceSelector mode={mode} onSelect={setAppearance} disabled={isSaving} />
      <InlineError message={saveError} onRetry={() => setAppearance(mode)} style={styles.error} />
    </View>
  );
}

function SignOutButton() {
  const { t } = useTranslation();
  const { signOut } = useAuth();
  const leaving = useAction(signOut, () => t('common.frame.signOutFailed'));
  return (
    <View style={styles.signOut}>
      <PrimaryButton variant="secondary" loading={leaving.busy} onPress={() => leaving.run()}>
        {t('common.mobileAuth.signOut')}
      </PrimaryButton>
      <InlineError message={leaving.error} style={styles.error} />
    </View>
  );
}

const styles = StyleSheet.create({
  appearance: { gap: spacing.xs },
  signOut: { marginTop: spacing.sm, marginBottom: spacing.md },
  error: { marginTop: spacing.sm },
});
