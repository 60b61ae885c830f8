import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.auth.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const auth = {
  goBack: { en: 'Go back', de: 'Zurück' },
  showPassword: { en: 'Show password', de: 'Passwort anzeigen' },
  hidePassword: { en: 'Hide password', de: 'Passwort verbergen' },
  registrationFailed: { en: 'Registration failed', de: 'Die Registrierung ist fehlgeschlagen' },
  windowBlocked: {
    en: 'The browser blocked the sign-in window. Allow pop-ups for this page and try again.',
    de: 'Der Browser hat das Anmeldefenster blockiert. Erlaube Pop-ups für diese Seite und versuche es erneut.',
  },
} satisfies AddedTexts;
