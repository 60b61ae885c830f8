import { activePath, type Conversation } from '../storage/dialogTree.ts';

/** A link shows the conversation as it was when it was shared. */
export const sharedContent = (conversation: Conversation) =>
  activePath(conversation).map(({ type, text }) => ({ type, text }));
