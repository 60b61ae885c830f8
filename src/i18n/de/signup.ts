import type { signup as english } from '@/i18n/en/signup';

export const signup: typeof english = {
  instant: {
    title: 'In Sekunden registrieren',
    subtitle: 'Wähle deine bevorzugte Anmeldemethode',
    emailSignup: 'Mit E-Mail registrieren',
  },
  registration: {
    termsIntro: 'Ich stimme den',
    termsBeforePrivacy: ' zu und bestätige die',
    createAccount: 'Kostenloses Konto erstellen',
    footerPrefix: 'Du hast bereits ein Konto?',
    signIn: 'Anmelden',
    accountExistsInfo:
      'Für diese E-Mail-Adresse gibt es bereits ein Konto. Melde dich stattdessen an, um fortzufahren.',
    acceptTermsError:
      'Bitte akzeptiere die Nutzungsbedingungen und die Datenschutzerklärung, um dein Konto zu erstellen.',
    signInInstead: 'Stattdessen anmelden',
    placeholders: {
      email: 'E-Mail-Adresse',
      firstName: 'Vorname',
      lastName: 'Nachname',
      password: 'Passwort',
    },
    labels: {
      firstName: 'Vorname',
      lastName: 'Nachname',
    },
    errors: {
      emailRequired: 'E-Mail-Adresse ist erforderlich',
      emailInvalid: 'Gib eine gültige E-Mail-Adresse ein',
      passwordRequired: 'Passwort ist erforderlich',
      passwordMinLength: 'Verwende mindestens 12 Zeichen',
      nameRequired: '{{name}} ist erforderlich',
      nameTooShort: '{{name}} ist zu kurz',
      nameInvalidChars: '{{name}} darf nur Buchstaben, Leerzeichen, Bindestriche und Apostrophe enthalten',
    },
  },
  confirmEmail: {
    heading: 'Nur noch ein Schritt bis zum Abschluss deiner Registrierung',
    cardTitle: 'Öffne dein Postfach und klicke auf den Bestätigungslink',
    sentToPrefix: 'Wir haben eine Bestätigungs-E-Mail gesendet an',
    verifyCtaHint: 'Klicke in der E-Mail einfach auf „Verify My Email Address“, um dein Konto zu aktivieren.',
    checkSpam: 'Sieh auch in deinem Spam-Ordner nach!',
    afterVerify: 'Nach dem Klick auf den Bestätigungslink gelangst du zur Anmeldung und kannst Brimora sofort nutzen.',
    resendButton: 'Bestätigungs-E-Mail erneut senden',
    resending: 'Wird gesendet...',
    resendSuccess: 'Bestätigungs-E-Mail gesendet!',
    rateLimited: 'Zu viele Anfragen. Bitte warte ein paar Minuten, bevor du es erneut versuchst.',
    noAccount: 'Zu dieser E-Mail-Adresse wurde kein Konto gefunden.',
    alreadyVerified: 'Deine E-Mail-Adresse ist bereits bestätigt! Bitte melde dich erneut an.',
    resendFailed: 'Die E-Mail konnte nicht erneut gesendet werden. Bitte versuche es noch einmal.',
    loginNow: 'Jetzt anmelden',
  },
};
