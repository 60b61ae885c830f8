/**
 * This is what the chat screen shows beside the conversation. It is a store, so that a flow reads what was set a
 * moment ago.
 */
import { create } from 'zustand';
import { createListeners } from '@/api/listeners';
import type { ChatMessage } from '@/core/messages/types';
import { translate, type TextKey } from '@/i18n/translate';
import { isOpen } from './chatEntries';

const NOTICE_MS = 4000;

export type EditTarget = {
  message: ChatMessage;
  /** The composer's text from before the edit, which is restored after it. */
  textBefore: string;
};

type MessageSheet = 'info' | 'stats' | 'flag' | 'webget' | 'websearch' | 'speech';

/** What the open sheet shows, where it is about one message or one tool's output. */
type SheetSubject = { message?: ChatMessage; messageIndex?: number; yamlContent?: string; yamlContents?: string[] };

type ChatSheet =
  | MessageSheet
  | 'modelPicker'
  | 'conversationSettings'
  | 'chatSettings'
  | 'share'
  | 'tools'
  | 'mentions';

/** These fields are reset whenever another chat opens. */
type OpenChatState = {
  sendError: string | null;
  editTarget: EditTarget | null;
  sheet: ChatSheet | null;
  sheetSubject: SheetSubject;
  /** The answer for which the model picker is open. */
  regenerateMessage: ChatMessage | null;
  /** The media tools chosen in the new chat, until it has a conversation to store them in. */
  mediaGenerationToolsOverride: string[] | undefined;
  mediaToolError: string | null;
  /** The tools that detection added to the last message. */
  autoDetectedPluginIds: string[];
};

type ScreenState = OpenChatState & {
  notice: string | null;
};

export const FRESH_CHAT: OpenChatState = {
  sendError: null,
  editTarget: null,
  sheet: null,
  sheetSubject: {},
  regenerateMessage: null,
  mediaGenerationToolsOverride: undefined,
  mediaToolError: null,
  autoDetectedPluginIds: [],
};

export const useScreenState = create<ScreenState>(() => ({
  ...FRESH_CHAT,
  notice: null,
}));

export const { getState: screenState, setState: setScreenState } = useScreenState;

export type ViewRequest = 'focusComposer' | 'showBlockingFile' | 'followToEnd' | 'jumpToEnd';

/** The flows use these requests to make a view scroll or take the focus. */
export const viewRequests = createListeners<ViewRequest>();

let noticeTimer: ReturnType<typeof setTimeout> | undefined;

export function showNotice(notice: string): void {
  clearTimeout(noticeTimer);
  setScreenState({ notice });
  noticeTimer = setTimeout(() => setScreenState({ notice: null }), NOTICE_MS);
}

/** The error of a chat that has been left meanwhile follows the user as a notice. */
export function showSendError(conversationId: string | null, sendError: string): void {
  if (isOpen(conversationId)) setScreenState({ sendError });
  else showNotice(translate('common.chat.turn.failedElsewhere', { error: sendError }));
}

/** The reason for a refused send has gone. Its error would otherwise stay until the next one. */
export function withdrawSendError(key: TextKey): void {
  if (screenState().sendError === translate(key)) setScreenState({ sendError: null });
}

export function openSheet(sheet: ChatSheet, sheetSubject: SheetSubject = {}): void {
  setScreenState({ sheet, sheetSubject, regenerateMessage: null });
}

/** A sheet reports its closing once it has gone, when another one may be open already. */
export function closeSheet(sheet: ChatSheet): void {
  if (screenState().sheet === sheet) setScreenState({ sheet: null, sheetSubject: {}, regenerateMessage: null });
}

export function resetScreenState(): void {
  clearTimeout(noticeTimer);
  setScreenState(useScreenState.getInitialState(), true);
}
