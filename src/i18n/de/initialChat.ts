import type { initialChat as english } from '@/i18n/en/initialChat';

export const initialChat: typeof english = {
  greeting: 'Hallo {{firstName}}',
  howCanIAssist: 'Wie kann ich dir helfen?',
  presets: {
    creativeWriting: 'Kreatives Schreiben',
    explainAConcept: 'Ein Konzept erklären',
    helpMeWriteCode: 'Hilf mir beim Programmieren',
    createAnImage: 'Ein Bild erstellen',
    generateAVideo: 'Ein Video erzeugen',
    composeASong: 'Einen Song komponieren',
  },
};
