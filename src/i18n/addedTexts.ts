import { auth } from './added/auth';
import { chat } from './added/chat';
import { chatList } from './added/chatList';
import { chatSettings } from './added/chatSettings';
import { composer } from './added/composer';
import { frame } from './added/frame';
import { messages } from './added/messages';
import { ui } from './added/ui';

/** Texts beyond the tables in `en/` and `de/`, with both languages side by side. */
export const addedTexts = { auth, chat, chatList, chatSettings, composer, frame, messages, ui };
