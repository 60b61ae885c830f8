import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.chatList.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const chatList = {
  closeShareBackdrop: { en: 'Close share sheet backdrop', de: 'Teilen-Fenster schließen' },
  shareAudience: { en: 'Who can open the link', de: 'Wer den Link öffnen kann' },
  shareLink: { en: 'Link to the conversation', de: 'Link zur Unterhaltung' },
  newChatFailed: { en: "Couldn't start a new chat", de: 'Der neue Chat konnte nicht geöffnet werden' },
  saving: { en: 'Saving…', de: 'Wird gespeichert …' },
} satisfies AddedTexts;
