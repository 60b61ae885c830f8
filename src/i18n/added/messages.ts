import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.messages.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const messages = {
  list: { en: 'Conversation history', de: 'Gesprächsverlauf' },
  fromUser: { en: 'Your message', de: 'Eigene Nachricht' },
  fromAssistant: { en: 'Answer from Brimora', de: 'Antwort von Brimora' },
  answerStarted: { en: 'Answer started', de: 'Antwort begonnen' },
  answerFinished: { en: 'Answer finished', de: 'Antwort beendet' },
  codeBlock: { en: 'Code', de: 'Code' },
  table: { en: 'Table', de: 'Tabelle' },
  logo: { en: 'Brimora', de: 'Brimora' },
  removeMention: { en: 'Remove mention {{title}}', de: 'Erwähnung {{title}} entfernen' },
} satisfies AddedTexts;
