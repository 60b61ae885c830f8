import { router } from 'expo-router';
import { useState } from 'react';
import { registerUser } from '@/auth/flows/registration';
import { useEnterpriseDetection } from '@/auth/screens/enterprise/useEnterpriseDetection';
import { useEnterpriseSignIn } from '@/auth/screens/enterprise/useEnterpriseSignIn';
import type { EnterpriseMatch } from '@/core/auth/enterpriseDomains';
import { showError, validateRegistration, type RegistrationFields } from '@/core/auth/formRules';
import { errorMessage } from '@/core/values/errors';
import { plainQuotes } from '@/core/values/plainQuotes';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';

type FieldName = keyof RegistrationFields;

const FIELD_ORDER: FieldName[] = ['email', 'firstName', 'lastName', 'password'];

export function useRegistration(onRegistered: (email: string) => void) {
  const { t } = useTranslation();
  const [fields, setFields] = useState<RegistrationFields>({ email: '', firstName: '', lastName: '', password: '' });
  const [touched, setTouched] = useState({ email: false, firstName: false, lastName: false, password: false });
  const [termsAccepted, setTermsAccepted] = useState(false);
  const [submitAttempted, setSubmitAttempted] = useState(false);
  const [accountExists, setAccountExists] = useState(false);

  const { match, checkNow, checkWhenListed } = useEnterpriseDetection(fields.email);
  const enterprise = useEnterpriseSignIn(fields.email, (route) => router.replace(route));
  const firstName = plainQuotes(fields.firstName.trim());
  const lastName = plainQuotes(fields.lastName.trim());
  const messages = validateRegistration({ ...fields, firstName, lastName }, t);
  const isComplete = termsAccepted && !Object.values(messages).some(Boolean);

  // Enter gets here while the button is still disabled, and then shows what is missing.
  const registering = useAction(
    async () => {
      if (!termsAccepted) throw new Error(t('common.signup.registration.acceptTermsError'));
      if (!isComplete || (await checkWhenListed())) return;
      const email = fields.email.trim();
      try {
        await registerUser({ email, first_name: firstName, last_name: lastName, password: fields.password });
        onRegistered(email);
      } catch (failure) {
        // The portal has no error code for an address that is taken, only a message.
        if (!errorMessage(failure, '').toLowerCase().includes('already')) throw failure;
        setAccountExists(true);
      }
    },
    'common.mobileAuth.registrationFailed',
    { mayFailUnseen: true },
  );

  function clearErrors() {
    registering.clearError();
    enterprise.clearError();
  }

  function submit() {
    if (registering.busy || checkNow()) return;
    setSubmitAttempted(true);
    setAccountExists(false);
    clearErrors();
    registering.run();
  }

  function signInAtOrganisation(organisation: EnterpriseMatch) {
    setAccountExists(false);
    clearErrors();
    enterprise.run(organisation);
  }

  const errorOf = (name: FieldName) => showError(touched[name], submitAttempted, messages[name]);
  // After a refused attempt, a screen reader says one message: the banner, or else the first error of a field. It also
  // says the error of a field that the user leaves.
  const error = registering.error ?? enterprise.error;
  const announced = error || !termsAccepted ? undefined : FIELD_ORDER.find(errorOf);

  const fieldProps = (name: FieldName) => ({
    value: fields[name],
    error: errorOf(name),
    silentError: !touched[name] && name !== announced,
    onChangeText: (text: string) => {
      setFields((was) => ({ ...was, [name]: text }));
      clearErrors();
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
        clearErrors();
      },
    },
    match,
    signInAtOrganisation,
    isAtOrganisation: enterprise.busy,
    accountExists,
    error,
    isRegistering: registering.busy,
    canSubmit: isComplete && !match,
    submit,
    signInInstead: () => router.replace({ pathname: '/(auth)/login', params: { email: fields.email.trim() } }),
  };
}
