import type { mobileAuth as english } from '@/i18n/en/mobileAuth';

export const mobileAuth: typeof english = {
  goBack: 'Zurück',
  showPassword: 'Passwort anzeigen',
  hidePassword: 'Passwort verbergen',
  registrationFailed: 'Die Registrierung ist fehlgeschlagen',
  windowBlocked:
    'Der Browser hat das Anmeldefenster blockiert. Erlaube Pop-ups für diese Seite und versuche es erneut, oder öffne sie in einem anderen Browser.',
  signOut: 'Abmelden',
  entry: {
    language: 'Aktuelle Sprache',
    taglineLine1: 'Alle führenden KI-Modelle.',
    taglineLine2: 'Ein privater Ort.',
    enterprise: 'Unternehmensanmeldung',
    login: 'Anmelden',
    or: 'oder',
  },
  loginPublic: {
    loginCta: 'Anmelden',
    browserFallback: 'Im Browser anmelden',
    otpPlaceholder: '6-stelliger Code',
    otpRequiredInfo: 'Gib den 6-stelligen Code aus deiner Authenticator-App ein.',
    invalidOtp: 'Dieser Code hat nicht funktioniert. Bitte versuche es erneut.',
    invalidCredentials: 'E-Mail-Adresse oder Passwort ist falsch.',
    emailNotVerified: 'Bitte bestätige zuerst deine E-Mail-Adresse. Den Link dazu findest du in deinem Postfach.',
    accountRecovery:
      'Dein Konto muss wiederhergestellt werden. Wir haben dir eine E-Mail geschickt, mit der du ein neues Passwort festlegen kannst.',
    accountRecoverySent:
      'Eine E-Mail zur Wiederherstellung ist unterwegs. Folge dem Link darin, um ein neues Passwort festzulegen.',
    accountRecoveryHint: 'Du kannst die Anmeldung auch über „Im Browser anmelden“ abschließen.',
    genericError: 'Die Anmeldung hat nicht geklappt. Bitte versuche es erneut.',
    continueWith: 'Weiter mit:',
    legalPrefix: 'Wenn Sie fortfahren, erklären Sie sich mit unseren',
    termsOfUse: 'Nutzungsbedingungen',
    legalAnd: 'und der',
    usagePolicy: 'Nutzungsrichtlinie',
    legalAcknowledge: 'einverstanden und bestätigen die',
    privacyPolicy: 'Datenschutzerklärung',
  },
  social: {
    continueWithProvider: 'Weiter mit {{provider}}',
    error: 'Die Anmeldung mit {{provider}} wurde nicht abgeschlossen. Bitte versuche es erneut.',
  },
  enterpriseDetect: {
    notice: 'Unternehmenskonto erkannt — deine Organisation nutzt {{organization}}.',
    signupNotice: 'Unternehmenskonto erkannt — melde dich stattdessen über {{organization}} an.',
    signInWithIdp: 'Mit {{provider}} anmelden',
    continueOn: 'Weiter auf {{portal}}',
    error: 'Die Unternehmensanmeldung wurde nicht abgeschlossen. Bitte versuche es erneut.',
  },
  signedOut: {
    sessionExpired: 'Deine Sitzung ist abgelaufen. Bitte melde dich erneut an.',
    otherTab: 'Du wurdest in einem anderen Tab abgemeldet.',
    notStored:
      'Deine Anmeldung ist auf diesem Gerät nicht mehr gespeichert, vielleicht weil Daten gelöscht wurden. Bitte melde dich erneut an.',
    authLoop: 'Wir konnten deine Sitzung nicht wiederherstellen. Bitte melde dich erneut an.',
  },
  browserSignIn: {
    cancelled: 'Die Anmeldung wurde abgebrochen.',
    clientNotConfigured:
      'Das Portal dieser Organisation ist noch nicht für die App eingerichtet — bitte wende dich an deine Administration.',
    failed: 'Die Anmeldung wurde nicht abgeschlossen. Bitte versuche es erneut.',
  },
  loginEnterprise: {
    title: 'Unternehmensanmeldung',
    subtitle: 'Gib die Adresse des Brimora-Portals deiner Organisation ein. Du meldest dich über diese Instanz an.',
    portalLabel: 'Portaladresse',
    portalPlaceholder: 'firma.brimora.example',
    portalRequired: 'Gib die Portaladresse deiner Organisation ein.',
    prefilledHint: 'Anhand von {{email}} erkannt — fahre fort, um dich über deine Organisation anzumelden.',
    submit: 'Weiter zur Anmeldung',
    publicSignIn: 'Stattdessen beim öffentlichen Brimora anmelden',
  },
  stack: {
    agent: 'Agent',
    conversation: 'Unterhaltung',
    knowledgebase: 'Wissensdatenbank',
    media: 'Medien',
    support: 'Support',
    solution: 'Lösung',
    teamMember: 'Teammitglieder',
  },
};
