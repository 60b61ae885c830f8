import { QueryObserver } from '@tanstack/react-query';
import { expect, onTestFinished, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runAccountChangeCleanups, runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { deleteSession, loadInstanceDomain, saveSession } from '@/api/session/tokenStore';
import { conversationQuery } from '@/api/sharedQueries';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import { claimDeviceForAccount } from '@/auth/account/claimDeviceForAccount';
import { watchOpenChat } from '@/chat/opening/watchOpenChat';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { handleSend } from '@/chat/send/handleSend';
import { entryOf, isAnswerDue, lastUnsentOf, shownMessagesOf } from '@/chat/state/chatEntries';
import { awaitInitialQueries } from '@/chat/state/portalData';
import { sendFlowOf, useSendFlows } from '@/chat/state/sendFlows';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { chatStreaming, useChatStreaming } from '@/chat/turn/useChatStreaming';
import { composerUploads } from '@/composer/composerUploads';
import { placeStreamingAnswer } from '@/core/chat-turn/placeStreamingAnswer';
import { normalizeActivePathMessages } from '@/core/dialog/branching/normalizeActivePathMessages';
import { composerMentions } from '@/mentions/useComposerMentions';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { useAppStore } from '@/state/useAppStore';
import type { PortalControl } from '../../portal/control/createControl.ts';
import { inProcessPortal } from './inProcessPortal';
import { signedInPortal } from './signedInPortal';

export const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 12_000, interval: 10 });

const activeId = () => useAppStore.getState().activeConversationId;

/** The texts of the open chat's rows, the streaming one with its live text. */
function rows(): string[] {
  const settled = normalizeActivePathMessages(shownMessagesOf(activeId()));
  if (!chatStreaming.isStreamingActiveConversation(activeId())) return settled.map(({ content }) => content);
  const { messages, streamingIndex } = placeStreamingAnswer(settled, entryOf(activeId())?.turn?.regeneration?.target);
  const { streamedText } = useChatStreaming.getState();
  return messages.map(({ content }, index) => (index === streamingIndex ? streamedText : content));
}

/** Resolves once a send flow fits. */
function untilFlow(fits: (flows: ReturnType<typeof useSendFlows.getState>) => boolean): Promise<void> {
  return new Promise((resolve) => {
    const check = () => fits(useSendFlows.getState()) && resolve(stop());
    const stop = useSendFlows.subscribe(check);
    check();
  });
}

/** Reads the open conversation, as the screen's query does. */
function observeOpenConversation(): () => void {
  const options = () => ({ ...conversationQuery(activeId() ?? ''), enabled: activeId() !== null });
  const observer = new QueryObserver(queryClient, options());
  const stops = [
    observer.subscribe(() => undefined),
    useAppStore.subscribe(() => queueMicrotask(() => observer.setOptions(options()))),
  ];
  return () => stops.forEach((stop) => stop());
}

/** The chat screen's flows without its views, on the new chat. The portal has two chats, `a` and `b`. */
export async function openChatScreen(prepare?: (control: PortalControl) => void) {
  const { control } = await signedInPortal({ seed: 'empty', pace: 'fast' });
  // A test that prepares the portal starts as the app does, before any read is back.
  if (prepare) prepare(control);
  else await awaitInitialQueries(null);
  return mountChatScreen(control);
}

/** The same on a fake clock, which only `pass` moves, and with a network that the test controls. */
export async function openChatScreenOnFakeClock() {
  const { control, network } = await inProcessPortal();
  await awaitInitialQueries(null);
  const screen = mountChatScreen(control);
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  return {
    ...screen,
    network,
    pass,
    /** The error line above the composer, and whether it offers "Retry send". */
    errorLine: () => {
      const entry = screen.entry();
      const unsentError = lastUnsentOf(entry)?.error;
      const error = unsentError ?? entry?.failure?.error;
      const canRetry = Boolean(unsentError ?? (!isAnswerDue(entry) && entry?.failure?.retry));
      return error ? { error, canRetry } : undefined;
    },
    /** Opens a chat and lets its reads finish. */
    visit: async (id: string | null) => {
      screen.switchTo(id);
      await pass(100);
    },
    /** Sends a message and lets `ms` pass. */
    ask: async (text: string, ms = 100) => {
      void screen.send(text);
      await pass(ms);
    },
  };
}

function addChats(control: PortalControl) {
  return {
    a: control.addConversation({ title: 'A', messages: ['a1', 'A1', 'a2', 'A2'] }),
    b: control.addConversation({ title: 'B', messages: ['b1', 'B1'] }),
  };
}

/** Mounts the screen of an app that is signed in already. */
export function mountChatScreen(control: PortalControl, { a, b } = addChats(control)) {
  let stops = [watchOpenChat(), observeOpenConversation()];
  async function forgetEverything(): Promise<void> {
    await runSessionEndCleanups();
    stops.forEach((stop) => stop());
    await runAccountChangeCleanups();
    queryClient.clear();
  }
  onTestFinished(forgetEverything);

  /** Memory is lost and the device's store is kept as it is at this moment. Needs the fake clock. */
  async function restart(openId: string | null): Promise<void> {
    await vi.advanceTimersByTimeAsync(0);
    const device = new Map(fakeKeyValueStore.entries);
    await forgetEverything();
    await vi.advanceTimersByTimeAsync(0);
    fakeKeyValueStore.entries = device;
    fakeBrowserTabs.locks.clear();
    fakeAppState.change('active');
    stops = [watchOpenChat(), observeOpenConversation()];
    void awaitInitialQueries(null);
    switchTo(openId);
  }

  /** Signs out, and in with the account of `email` or the demo account. */
  async function changeAccount(email?: string): Promise<void> {
    const instanceDomain = (await loadInstanceDomain())!;
    await deleteSession();
    stops.forEach((stop) => stop());
    await saveSession({ instanceDomain, clientId: null, tokens: control.issueTokens(email) });
    await claimDeviceForAccount();
    queryClient.clear();
    stops = [watchOpenChat(), observeOpenConversation()];
    void awaitInitialQueries(null);
  }

  function switchTo(id: string | null): void {
    useAppStore.getState().setActiveConversationId(id);
    if (id) void queryClient.invalidateQueries({ queryKey: conversationQuery(id).queryKey });
  }

  return {
    uploads: composerUploads,
    mentions: composerMentions,
    control,
    a,
    b,
    activeId,
    rows,
    switchTo,
    restart,
    changeAccount,
    entry: () => entryOf(activeId()),
    stored: (id: string) => control.readMessages(id).map(({ content }) => content),
    chatRequests: () => control.requests({ method: 'POST', path: '/api/chat' }).map(({ body }) => body),
    expectRows: (texts: string[]) => eventually(() => expect(rows()).toEqual(texts)),
    /** No turn of the conversation is followed or checked any more. */
    atRest: (id: string) => eventually(() => expect(isDialogHeld(id)).toBe(false)),
    open: async (id: string) => {
      switchTo(id);
      await queryClient.prefetchQuery(conversationQuery(id));
    },
    isSending: () => sendFlowOf(activeId()) !== undefined,
    type: (text: string) => changeComposerText(`${composerText()} ${text}`),
    retry: handleRetryLastSend,
    preview: () => sendFlowOf(activeId())?.preview,
    /** Resolves when the request is handed over, or the privacy preview opens. */
    send: async (text: string) => {
      changeComposerText(text);
      const chat = activeId();
      await Promise.race([handleSend(), untilFlow((flows) => sendFlowOf(chat, flows)?.preview !== undefined)]);
    },
    /** Resolves when the send that the preview has held up is over. */
    answerPreview: async (isConfirmed: boolean) => {
      const flow = sendFlowOf(activeId());
      flow?.preview?.answer(isConfirmed);
      await untilFlow((flows) => !Object.values(flows).some(({ flag }) => flag === flow?.flag));
    },
  };
}
