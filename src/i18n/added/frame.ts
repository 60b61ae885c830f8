import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.frame.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const frame = {
  openNavigation: { en: 'Open navigation menu', de: 'Navigationsmenü öffnen' },
  closeNavigation: { en: 'Close navigation menu', de: 'Navigationsmenü schließen' },
  unavailableTitle: { en: "This isn't available in the app yet", de: 'Das gibt es in der App noch nicht' },
  backToChat: { en: 'Back to chat', de: 'Zurück zum Chat' },
  signOutFailed: {
    en: "Signing out didn't work. You are still signed in.",
    de: 'Das Abmelden hat nicht geklappt. Du bist noch angemeldet.',
  },
  screenFailed: {
    en: 'This screen could not be opened. Check your connection and reload.',
    de: 'Diese Ansicht konnte nicht geöffnet werden. Prüfe deine Verbindung und lade neu.',
  },
  reload: { en: 'Reload', de: 'Neu laden' },
} satisfies AddedTexts;
