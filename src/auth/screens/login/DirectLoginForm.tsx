import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { AuthForm } from '@/auth/screens/controls/AuthForm';
import { LinkButton } from '@/auth/screens/controls/authLinks';
import { AuthErrorText, AuthNote } from '@/auth/screens/controls/authMessages';
import { AuthGradientPill } from '@/auth/screens/controls/authPills';
import { SignupRegistrationField } from '@/auth/screens/controls/SignupRegistrationField';
import { EnterpriseOffer } from '@/auth/screens/enterprise/EnterpriseOffer';
import { useTranslation } from '@/i18n/useTranslation';
import { IconDialpad, IconLock, IconMail } from '@/ui/icons';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { ScrolledIntoView } from '@/ui/layout/ScrolledIntoView';
import { useDirectLogin } from './useDirectLogin';

/** The log-in form of the public portal. For an organisation's address it offers that organisation's sign-in. */
export function DirectLoginForm() {
  const { t } = useTranslation();
  const login = useDirectLogin();
  const { feedback, match } = login;
  const hasMessage = Boolean(feedback.info || feedback.error || feedback.unverifiedEmail || feedback.showsRecoveryHint);
  const passwordField = useRef<TextFieldHandle>(null);

  function leaveEmailByEnter() {
    if (login.password || login.checkEmail()) login.submit();
    else passwordField.current?.focus();
  }

  return (
    <AuthForm onSubmit={login.submit} style={styles.form}>
      <SignupRegistrationField
        icon={IconMail}
        placeholder={t('common.signup.registration.placeholders.email')}
        keyboardType="email-address"
        autoCapitalize="none"
        autoComplete="username"
        returnKeyType="next"
        value={login.email}
        error={feedback.emailError}
        onChangeText={login.changeEmail}
        onBlur={login.checkEmail}
        onSubmitEditing={leaveEmailByEnter}
      />
      {match ? (
        <EnterpriseOffer
          match={match}
          notice="notice"
          loading={login.isAtOrganisation}
          disabled={login.isBusy}
          onPress={login.submit}
        />
      ) : (
        <>
          <SignupRegistrationField
            ref={passwordField}
            icon={IconLock}
            placeholder={t('common.signup.registration.placeholders.password')}
            showPasswordToggle
            autoCapitalize="none"
            autoComplete="current-password"
            returnKeyType="go"
            value={login.password}
            error={feedback.passwordError}
            onChangeText={login.changePassword}
            onSubmitEditing={login.submit}
          />
          {login.code !== null && (
            <SignupRegistrationField
              autoFocus
              icon={IconDialpad}
              placeholder={t('common.mobileAuth.loginPublic.otpPlaceholder')}
              keyboardType="number-pad"
              autoCapitalize="none"
              autoComplete="one-time-code"
              returnKeyType="go"
              value={login.code}
              onChangeText={login.changeCode}
              onSubmitEditing={login.submit}
            />
          )}
          <AuthGradientPill loading={login.isSubmitting} disabled={login.isBusy} onPress={login.submit}>
            {t('common.mobileAuth.loginPublic.loginCta')}
          </AuthGradientPill>
        </>
      )}
      {hasMessage && (
        <ScrolledIntoView style={styles.form}>
          <AuthNote>{feedback.info}</AuthNote>
          <AuthErrorText>{feedback.error}</AuthErrorText>
          {feedback.unverifiedEmail ? (
            <View style={styles.resend}>
              <AuthNote>{t('common.mobileAuth.loginPublic.emailNotVerified')}</AuthNote>
              <LinkButton disabled={login.isResending} onPress={login.resendVerification}>
                {t('common.signup.confirmEmail.resendButton')}
              </LinkButton>
            </View>
          ) : null}
          {feedback.showsRecoveryHint && <AuthNote>{t('common.mobileAuth.loginPublic.accountRecoveryHint')}</AuthNote>}
        </ScrolledIntoView>
      )}
      {!match && (
        <LinkButton disabled={login.isBusy} onPress={login.signInWithBrowser}>
          {t('common.mobileAuth.loginPublic.browserFallback')}
        </LinkButton>
      )}
    </AuthForm>
  );
}

const styles = StyleSheet.create({
  // The touch area of the last link reaches over what follows the form, and must lie above it.
  form: { zIndex: 1, gap: 12 },
  resend: { gap: 4 },
});
