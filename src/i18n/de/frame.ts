import type { frame as english } from '@/i18n/en/frame';

export const frame: typeof english = {
  openNavigation: 'Navigationsmenü öffnen',
  skipToContent: 'Zum Inhalt springen',
  closeNavigation: 'Navigationsmenü schließen',
  signOutFailed: 'Das Abmelden hat nicht geklappt. Du bist noch angemeldet.',
  screenFailed: 'Diese Ansicht konnte nicht geöffnet werden. Prüfe deine Verbindung und lade neu.',
  reload: 'Neu laden',
};
