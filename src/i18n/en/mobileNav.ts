export const mobileNav = {
  account: 'Account',
  chats: 'Chats',
  createNew: 'Create New',
  newChat: 'New chat',
  noChats: 'No chats yet',
  search: 'Search',
  searchHint: 'Search across chats, folders, knowledge, team members, and agents (coming soon)',
  seeMore: 'See more',
  seeMoreHint: 'Open the full chat list with folders, pins, and actions',
  createNewItems: {
    chat: 'Chat',
    image: 'Image',
    music: 'Music',
    video: 'Video',
  },
};
