import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.ui.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const ui = {
  retry: { en: 'Try again', de: 'Erneut versuchen' },
  connectionLost: {
    en: "The server can't be reached. Check your connection and try again.",
    de: 'Der Server ist nicht erreichbar. Bitte die Verbindung prüfen und erneut versuchen.',
  },
  cancel: { en: 'Cancel', de: 'Abbrechen' },
  ok: { en: 'OK', de: 'OK' },
  sheet: { en: 'Dialog', de: 'Dialog' },
  closeSheet: { en: 'Close chat settings', de: 'Chat-Einstellungen schließen' },
  closeSheetBackdrop: { en: 'Close sheet backdrop', de: 'Fenster schließen' },
  closeModalBackdrop: { en: 'Close modal backdrop', de: 'Dialog schließen' },
  closeMenu: { en: 'Close menu', de: 'Menü schließen' },
  resizeSheet: { en: 'Change sheet height', de: 'Höhe des Fensters ändern' },
  openMenu: { en: 'Show actions', de: 'Aktionen anzeigen' },
} satisfies AddedTexts;
