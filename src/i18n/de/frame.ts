import type { frame as english } from '@/i18n/en/frame';

export const frame: typeof english = {
  openNavigation: 'Navigationsmenü öffnen',
  skipToContent: 'Zum Inhalt springen',
  closeNavigation: 'Navigationsmenü schließen',
  signOutFailed: 'Das Abmelden hat nicht geklappt. Du bist noch angemeldet.',
  screenFailed: 'Diese Ansicht konnte nicht geöffnet werden. Prüfe deine Verbindung und lade neu.',
  reload: 'Neu laden',
  otherFailures_one: '{{count}} weiterer Fehler',
  otherFailures_other: '{{count}} weitere Fehler',
  missed: {
    setting: 'Einstellung nicht gespeichert',
    chat: 'Chat nicht geändert',
    chatDeletion: 'Chat nicht gelöscht',
    chatMove: 'Chat nicht verschoben',
    folder: 'Ordner nicht gespeichert',
    folderDeletion: 'Ordner nicht gelöscht',
    linkRevocation: 'Link nicht widerrufen',
    note: 'Notiz nicht gespeichert',
    mediaSave: 'Datei nicht gespeichert',
    mediaShare: 'Datei nicht geteilt',
    rename: 'Neuer Name nicht gespeichert',
    deletion: 'Element nicht gelöscht',
    runCancel: 'Vorgang nicht abgebrochen',
    runRetry: 'Vorgang nicht neu gestartet',
    collection: 'Sammlung nicht geändert',
  },
};
