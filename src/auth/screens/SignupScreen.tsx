import { router } from 'expo-router';
import { useState } from 'react';
import { SignedOutOnly } from './layout/SignedOutOnly';
import { RegistrationForm } from './signup/RegistrationForm';
import { SignupConfirmEmailView } from './signup/SignupConfirmEmailView';
import { useResendVerification } from './signup/useResendVerification';

const backToEntry = () => router.replace('/(auth)/signup-entry');

/** The registration form, and in its place the request to confirm the address once the portal has accepted it. */
export function SignupScreen() {
  const [registeredEmail, setRegisteredEmail] = useState<string | null>(null);
  const { resending, info } = useResendVerification();

  return (
    <SignedOutOnly>
      {registeredEmail ? (
        <SignupConfirmEmailView
          email={registeredEmail}
          info={info}
          error={resending.error}
          isResending={resending.busy}
          onBack={backToEntry}
          onResend={() => resending.run(registeredEmail)}
          onLogin={() => router.replace('/(auth)/login-public')}
        />
      ) : (
        <RegistrationForm onBack={backToEntry} onRegistered={setRegisteredEmail} />
      )}
    </SignedOutOnly>
  );
}
