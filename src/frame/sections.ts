// A phone has all code at hand, and evaluates a section when its first screen is opened.
export const loadChatLists = () => import('@/chat-list/screens');
export const loadSettings = () => import('@/settings/screens');
export const loadStudio = () => import('@/media-studio/screens');
export const loadWorkspace = () => import('@/workspace/screens');

export function fetchSections(): void {}
