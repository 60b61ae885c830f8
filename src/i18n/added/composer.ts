import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.composer.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const composer = {
  openChatSettings: { en: 'Open chat settings', de: 'Chat-Einstellungen öffnen' },
  send: { en: 'Send message', de: 'Nachricht senden' },
  stop: { en: 'Stop generation', de: 'Antwort stoppen' },
  expand: { en: 'Expand composer to fullscreen', de: 'Eingabefeld auf Vollbild vergrößern' },
  editor: { en: 'Fullscreen composer', de: 'Vollbild-Eingabe' },
  closeEditor: { en: 'Close fullscreen composer', de: 'Vollbild-Eingabe schließen' },
  closeEditorBackdrop: { en: 'Close composer', de: 'Eingabe schließen' },
  attachments: { en: 'Attachments', de: 'Anhänge' },
  missingFileLocation: { en: 'Missing file location', de: 'Speicherort der Datei fehlt' },
} satisfies AddedTexts;
