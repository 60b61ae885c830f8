/** "{portal}" stands for the portal's own address. */
export const HELP_ARTICLES = [
  {
    language: 'en',
    filename: 'getting-started.md',
    title: 'Getting started',
    lines: [
      '# Your first chat',
      'Type a question and send it. The answer appears as it is written, and **Stop** ends it early.',
      '## Bring your own context',
      '- Tap **+** to attach a file or a photo.\n- Type `@` to mention a chat, a note or a colleague.',
      '> Editing a message makes a new version of the chat. The earlier one stays.',
      'The [terms of use]({portal}/terms) apply.',
    ],
  },
  {
    language: 'en',
    filename: 'privacy.md',
    title: 'Protecting personal data',
    lines: [
      '# Orvane',
      'Orvane looks for personal data before a message is sent, and replaces it:',
      '```\nkim@example.com → EMAIL_1\n```',
      '### See it first',
      'In preview mode you confirm what was found. Read the [privacy policy]({portal}/privacy) for more.',
    ],
  },
  {
    language: 'de',
    filename: 'erste-schritte.md',
    title: 'Erste Schritte',
    lines: [
      '# Dein erster Chat',
      'Tippe eine Frage und sende sie. Die Antwort erscheint, während sie entsteht; **Stopp** beendet sie früher.',
      '## Eigenen Kontext mitgeben',
      '- Mit **+** hängst du eine Datei oder ein Foto an.\n- Mit `@` erwähnst du einen Chat, eine Notiz oder eine Kollegin.',
      '> Wer eine Nachricht bearbeitet, erhält eine neue Fassung des Chats. Die frühere bleibt.',
      'Es gelten die [Nutzungsbedingungen]({portal}/terms).',
    ],
  },
  {
    language: 'de',
    filename: 'datenschutz.md',
    title: 'Persönliche Daten schützen',
    lines: [
      '# Orvane',
      'Orvane sucht vor dem Senden nach persönlichen Daten und ersetzt sie:',
      '```\nkim@example.com → EMAIL_1\n```',
      'Im Vorschaumodus bestätigst du die Funde. Mehr steht in der [Datenschutzerklärung]({portal}/privacy).',
    ],
  },
];
