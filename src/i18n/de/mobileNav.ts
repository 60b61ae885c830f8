import type { mobileNav as english } from '@/i18n/en/mobileNav';

export const mobileNav: typeof english = {
  account: 'Konto',
  chats: 'Chats',
  createNew: 'Neu erstellen',
  newChat: 'Neuer Chat',
  noChats: 'Noch keine Chats',
  search: 'Suchen',
  searchHint: 'Chats, Ordner, Wissen, Teammitglieder und Agenten durchsuchen (demnächst)',
  seeMore: 'Mehr anzeigen',
  seeMoreHint: 'Die ganze Chatliste mit Ordnern, angehefteten Chats und Aktionen öffnen',
  createNewItems: {
    chat: 'Chat',
    image: 'Bild',
    music: 'Musik',
    video: 'Video',
  },
};
