import { router } from 'expo-router';
import { useState } from 'react';
import { registerUser } from '@/auth/flows/registration';
import { useEnterpriseDetection } from '@/auth/screens/enterprise/useEnterpriseDetection';
import { useEnterpriseSignIn } from '@/auth/screens/enterprise/useEnterpriseSignIn';
import { showError, validateRegistration, type RegistrationFields } from '@/core/auth/formRules';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';

type FieldName = keyof RegistrationFields;

export function useRegistration(onRegistered: (email: string) => void) {
  const { t } = useTranslation();
  const [fields, setFields] = useState<RegistrationFields>({ email: '', firstName: '', lastName: '', password: '' });
  const [touched, setTouched] = useState({ email: false, firstName: false, lastName: false, password: false });
  const [termsAccepted, setTermsAccepted] = useState(false);
  const [submitAttempted, setSubmitAttempted] = useState(false);
  const [isRegistering, setIsRegistering] = useState(false);
  const [accountExists, setAccountExists] = useState(false);
  const [error, setError] = useState<string | null>(null);

  function clearBanners() {
    setAccountExists(false);
    setError(null);
  }

  const { match, checkNow, checkWhenListed } = useEnterpriseDetection(fields.email);
  const enterprise = useEnterpriseSignIn({
    email: fields.email,
    onStart: clearBanners,
    onFailure: setError,
    navigate: (route) => router.replace(route),
  });
  const messages = validateRegistration(fields, t);
  const isComplete = termsAccepted && !Object.values(messages).some(Boolean);

  // Enter gets here while the button is still disabled, and then shows what is missing.
  async function submit() {
    if (isRegistering || checkNow()) return;
    setSubmitAttempted(true);
    clearBanners();
    if (!termsAccepted) setError(t('common.signup.registration.acceptTermsError'));
    if (!isComplete) return;

    const email = fields.email.trim();
    setIsRegistering(true);
    try {
      if (await checkWhenListed()) return;
      const names = { first_name: fields.firstName.trim(), last_name: fields.lastName.trim() };
      await registerUser({ email, ...names, password: fields.password });
      onRegistered(email);
    } catch (failure) {
      const message = failureText(failure, t('common.mobileAuth.registrationFailed'));
      // The portal has no error code for an address that is taken, only a message.
      if (message.toLowerCase().includes('already')) setAccountExists(true);
      else setError(message);
    } finally {
      setIsRegistering(false);
    }
  }

  const fieldProps = (name: FieldName) => ({
    value: fields[name],
    error: showError(touched[name], submitAttempted, messages[name]),
    onChangeText: (text: string) => {
      setFields((was) => ({ ...was, [name]: text }));
      setError(null);
      if (name === 'email') setAccountExists(false);
    },
    onBlur: () => setTouched((was) => ({ ...was, [name]: true })),
  });

  return {
    fieldProps,
    terms: {
      accepted: termsAccepted,
      isMissing: submitAttempted && !termsAccepted,
      onToggle: () => {
        setTermsAccepted(!termsAccepted);
        setError(null);
      },
    },
    match,
    enterprise,
    accountExists,
    error,
    isRegistering,
    canSubmit: isComplete && !match,
    submit: () => void submit(),
    signInInstead: () => router.replace({ pathname: '/(auth)/login', params: { email: fields.email.trim() } }),
  };
}
