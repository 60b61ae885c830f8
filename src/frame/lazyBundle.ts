// A browser fetches all of this as its second script. It is one, because whatever two such scripts share would be loaded
// ahead of the first. An import would evaluate every section at the start; `require` does so when the section is opened.
export const chatLists = () => require('@/chat-list/screens') as typeof import('@/chat-list/screens');
export const chatParts = () => require('@/chat/chatParts') as typeof import('@/chat/chatParts');
export const settings = () => require('@/settings/screens') as typeof import('@/settings/screens');
export const studio = () => require('@/media-studio/screens') as typeof import('@/media-studio/screens');
export const workspace = () => require('@/workspace/screens') as typeof import('@/workspace/screens');
