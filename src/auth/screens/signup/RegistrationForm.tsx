import { router } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { AuthForm } from '@/auth/screens/controls/AuthForm';
import { InlineLink } from '@/auth/screens/controls/authLinks';
import { SignupRegistrationField } from '@/auth/screens/controls/SignupRegistrationField';
import { EnterpriseOffer } from '@/auth/screens/enterprise/EnterpriseOffer';
import { AuthEntryPage } from '@/auth/screens/layout/AuthEntryPage';
import { Tagline } from '@/auth/screens/layout/Tagline';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconLock, IconMail, IconUser } from '@/ui/icons';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { useKeyboardShown } from '@/ui/keyboard/useKeyboardShown';
import { AppText } from '@/ui/text/AppText';
import { SignupFeedbackBanner } from './SignupFeedbackBanner';
import { TermsBox } from './TermsBox';
import { useFieldScrolling } from './useFieldScrolling';
import { useRegistration } from './useRegistration';

type Props = { onBack: () => void; onRegistered: (email: string) => void };

export function RegistrationForm({ onBack, onRegistered }: Props) {
  const { t } = useTranslation();
  const { authEntry: ae, palette } = useTheme().colors;
  const form = useRegistration(onRegistered);
  const keyboardShown = useKeyboardShown();
  const { scrollRef, contentRef, reveal } = useFieldScrolling();
  const email = useRef<TextFieldHandle>(null);
  const firstName = useRef<TextFieldHandle>(null);
  const lastName = useRef<TextFieldHandle>(null);
  const password = useRef<TextFieldHandle>(null);

  // The banners are at the top, which is scrolled out of view on a short screen when the button is visible.
  const hasBanner = form.accountExists || form.error !== null;
  useEffect(() => {
    if (hasBanner) scrollRef.current?.scrollTo({ y: 0, animated: true });
  }, [hasBanner, scrollRef]);

  return (
    <AuthEntryPage onBack={onBack} scrollRef={scrollRef} contentStyle={!keyboardShown && styles.centred}>
      <View ref={contentRef} collapsable={false} style={styles.content}>
        <Tagline style={[styles.title, { fontSize: ae.taglineFontSize + 4, lineHeight: ae.taglineLineHeight + 4 }]}>
          {t('common.signup.instant.title')}
        </Tagline>
        <AuthForm onSubmit={form.submit} style={styles.form}>
          {form.accountExists && (
            <SignupFeedbackBanner
              kind="info"
              message={t('common.signup.registration.accountExistsInfo')}
              actionLabel={t('common.signup.registration.signInInstead')}
              onAction={form.signInInstead}
            />
          )}
          {form.error ? <SignupFeedbackBanner kind="error" message={form.error} /> : null}
          <SignupRegistrationField
            {...form.fieldProps('email')}
            ref={email}
            icon={IconMail}
            placeholder={t('common.signup.registration.placeholders.email')}
            keyboardType="email-address"
            autoCapitalize="none"
            autoComplete="username"
            returnKeyType="next"
            onFocus={() => reveal(email)}
            onSubmitEditing={() => firstName.current?.focus()}
          />
          {form.match && (
            <EnterpriseOffer
              match={form.match}
              notice="signupNotice"
              loading={form.isAtOrganisation}
              onPress={form.signInAtOrganisation}
            />
          )}
          <SignupRegistrationField
            {...form.fieldProps('firstName')}
            ref={firstName}
            icon={IconUser}
            placeholder={t('common.signup.registration.placeholders.firstName')}
            autoCapitalize="words"
            autoComplete="given-name"
            returnKeyType="next"
            onFocus={() => reveal(firstName)}
            onSubmitEditing={() => lastName.current?.focus()}
          />
          <SignupRegistrationField
            {...form.fieldProps('lastName')}
            ref={lastName}
            placeholder={t('common.signup.registration.placeholders.lastName')}
            autoCapitalize="words"
            autoComplete="family-name"
            returnKeyType="next"
            onFocus={() => reveal(lastName)}
            onSubmitEditing={() => password.current?.focus()}
          />
          <SignupRegistrationField
            {...form.fieldProps('password')}
            ref={password}
            icon={IconLock}
            placeholder={t('common.signup.registration.placeholders.password')}
            showPasswordToggle
            autoCapitalize="none"
            autoComplete="new-password"
            returnKeyType="go"
            onFocus={() => reveal(password)}
            onSubmitEditing={form.submit}
          />
          <TermsBox {...form.terms} />
          <PrimaryButton
            variant="premium"
            disabled={!form.canSubmit}
            loading={form.isRegistering}
            onPress={form.submit}
            // The dark accent is too pale under a white label.
            style={[styles.submit, { backgroundColor: palette.purple[600], borderColor: palette.purple[600] }]}
          >
            {t('common.signup.registration.createAccount')}
          </PrimaryButton>
          <AppText color={ae.secondaryTextColor} style={styles.footer}>
            {t('common.signup.registration.footerPrefix')}{' '}
            <InlineLink onPress={() => router.replace('/(auth)/login')}>
              {t('common.signup.registration.signIn')}
            </InlineLink>
          </AppText>
        </AuthForm>
      </View>
    </AuthEntryPage>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 480, paddingTop: 12 },
  centred: { justifyContent: 'center' },
  title: { marginTop: 0, marginBottom: 24, fontWeight: '600' },
  form: { gap: 14 },
  submit: { borderRadius: radius.pill },
  footer: { marginTop: 4, textAlign: 'center' },
});
