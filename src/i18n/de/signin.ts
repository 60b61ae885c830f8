import type { signin as english } from '@/i18n/en/signin';

export const signin: typeof english = {
  signUpLink: 'Kostenlos registrieren',
  subtitle: 'Melde dich bei deinem Konto an',
};
