import type { signup as english } from '@/i18n/en/signup';

export const signup: typeof english = {
  instant: {
    title: 'In Sekunden registrieren',
    subtitle: 'Wählen Sie Ihre bevorzugte Anmeldemethode',
    emailSignup: 'Mit E-Mail registrieren',
  },
  registration: {
    termsIntro: 'Ich stimme den',
    termsBeforePrivacy: ' zu und bestätige die',
    createAccount: 'Kostenloses Konto erstellen',
    footerPrefix: 'Sie haben bereits ein Konto?',
    signIn: 'Anmelden',
    accountExistsInfo:
      'Für diese E-Mail-Adresse gibt es bereits ein Konto. Melden Sie sich stattdessen an, um fortzufahren.',
    acceptTermsError:
      'Bitte akzeptieren Sie die Nutzungsbedingungen und die Datenschutzerklärung, um Ihr Konto zu erstellen.',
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
      emailInvalid: 'Geben Sie eine gültige E-Mail-Adresse ein',
      passwordRequired: 'Passwort ist erforderlich',
      passwordMinLength: 'Verwenden Sie mindestens 12 Zeichen',
      nameRequired: '{{name}} ist erforderlich',
      nameTooShort: '{{name}} ist zu kurz',
      nameInvalidChars: '{{name}} darf nur Buchstaben, Leerzeichen, Bindestriche und Apostrophe enthalten',
    },
  },
  confirmEmail: {
    heading: 'Nur noch ein Schritt bis zum Abschluss Ihrer Registrierung',
    cardTitle: 'Öffnen Sie Ihr Postfach und klicken Sie auf den Bestätigungslink',
    sentToPrefix: 'Wir haben eine Bestätigungs-E-Mail gesendet an',
    verifyCtaHint: 'Klicken Sie in der E-Mail einfach auf „Verify My Email Address“, um Ihr Konto zu aktivieren.',
    checkSpam: 'Sehen Sie auch in Ihrem Spam-Ordner nach!',
    afterVerify: 'Nach dem Klick auf den Bestätigungslink gelangen Sie zur Anmeldung und können Brimora sofort nutzen.',
    resendButton: 'Bestätigungs-E-Mail erneut senden',
    resending: 'Wird gesendet...',
    resendSuccess: 'Bestätigungs-E-Mail gesendet!',
    rateLimited: 'Zu viele Anfragen. Bitte warten Sie ein paar Minuten, bevor Sie es erneut versuchen.',
    noAccount: 'Zu dieser E-Mail-Adresse wurde kein Konto gefunden.',
    alreadyVerified: 'Ihre E-Mail-Adresse ist bereits bestätigt! Bitte melden Sie sich erneut an.',
    resendFailed: 'Die E-Mail konnte nicht erneut gesendet werden. Bitte versuchen Sie es noch einmal.',
    loginNow: 'Jetzt anmelden',
  },
};
