import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.chatSettings.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const chatSettings = {
  closeBackdrop: { en: 'Close chat settings backdrop', de: 'Fenster der Chat-Einstellungen schließen' },
  closeConversationBackdrop: {
    en: 'Close conversation settings backdrop',
    de: 'Fenster der Unterhaltungseinstellungen schließen',
  },
  cameraRefused: {
    en: 'Camera permission is required to take photos.',
    de: 'Zum Fotografieren wird der Zugriff auf die Kamera benötigt.',
  },
  photosRefused: {
    en: 'Photo library permission is required to select photos.',
    de: 'Zum Auswählen von Fotos wird der Zugriff auf die Fotomediathek benötigt.',
  },
  chatViewNotSaved: { en: 'Could not save chat view', de: 'Die Chat-Ansicht konnte nicht gespeichert werden' },
  encryptionNotSaved: {
    en: 'Could not save encryption mode',
    de: 'Der Verschlüsselungsmodus konnte nicht gespeichert werden',
  },
  notSaved: { en: 'Could not save chat settings', de: 'Die Chat-Einstellungen konnten nicht gespeichert werden' },
} satisfies AddedTexts;
