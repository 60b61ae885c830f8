/*
 * A user, a network and a portal that all act at random, on a fake clock. `CHAT_SEEDS=1-3000` runs other seeds than
 * the usual ones; a failure prints the run's steps.
 */
import { expect, onTestFailed, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { sessionSignal } from '@/api/session/sessionSignal';
import { settingsQuery } from '@/api/sharedQueries';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import { handleCancelEdit, handleEditUserMessage } from '@/chat/branching/editMode';
import { handleRegenerateWithModel } from '@/chat/branching/regenerate';
import { handleBranchChange } from '@/chat/branching/switchBranch';
import { loadUnsentRecords } from '@/chat/outbox/unsentRecords';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { lastUnsentOf, shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { modelCatalog } from '@/chat/state/portalData';
import { screenState } from '@/chat/state/screenState';
import { hasOutgoingMessage, useSendFlows } from '@/chat/state/sendFlows';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { withChange } from '@/core/drafts/draftChanges';
import { EMPTY_DRAFT } from '@/core/drafts/newestDraft';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeKeyValueStore, fakeStoreListeners } from '@/platform/keyValueStore/keyValueStore.fake';
import { wait } from '@/platform/wait';
import { otherNewChats, withDrafts } from '@/state/drafts/composerDrafts';
import { loadParkedNewChatDraftId } from '@/state/drafts/parkedNewChatDraftId';
import { answerUploads, picked, stored } from '@/testing/answerUploads';
import type { Exchange } from '@/testing/inProcessPortal';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { loadSecondTab } from '@/testing/openSecondTab';
import { hang, seededRandom, unreliableNetwork } from '@/testing/unreliableNetwork';
import { SECOND_USER } from '../../portal/seed/accounts.ts';
import { nodesById, type DialogNode } from '../../portal/storage/dialogTree.ts';

/** Each of these once ended badly. */
const KEPT_SEEDS = [
  383, 387, 827, 2030, 2398, 4461, 5621, 6222, 7423, 9610, 20662, 21728, 111258, 132290, 141840, 150766,
];
const [FIRST_SEED = 1, LAST_SEED = FIRST_SEED] = (process.env.CHAT_SEEDS ?? '1-40').split('-').map(Number);
const RANGE = Array.from({ length: LAST_SEED - FIRST_SEED + 1 }, (_, index) => FIRST_SEED + index);
const SEEDS = process.env.CHAT_SEEDS ? RANGE : [...RANGE, ...KEPT_SEEDS];
const secondTab = loadSecondTab();
const STEPS = 30;
/** Longer than any chain of time limits and pauses, with the minute of syncing behind it. */
const SETTLING_MS = 300_000;

const OTHER_TEXT = 'Typed by somebody else';

type SecondTab = Awaited<ReturnType<typeof loadSecondTab>>;
type Screen = Awaited<ReturnType<typeof openChatScreenOnFakeClock>>;

const marksIn = (text: string): string[] => text.match(/<\d+>/g) ?? [];

/** Drops what arrives after a reload, except messages with an unsent record: the app can't know of anything else. */
function lostInReloadUnlessRecorded(exchange: Exchange): Exchange {
  const session = sessionSignal();
  const nodeId = /"nodeId":"([^"]+)"/.exec(exchange.body)?.[1];
  const isRecorded = exchange.path === '/api/chat' && fakeKeyValueStore.entries.has(`mobile.unsentMessage.${nodeId}`);
  return { ...exchange, deliver: () => (session.aborted && !isRecorded ? hang() : exchange.deliver()) };
}

function createUser(screen: Screen, random: () => number) {
  const { control, network, activeId, errorLine, isSending, preview, send, switchTo, restart } = screen;
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)];
  const typed: string[] = [];
  const memory = createMemory(screen);
  /** The client stores an edited first message itself, so one whose send breaks off is also still in the composer. */
  const mayStandTwice = new Set<string>();
  const mayBeGone = new Set<string>();
  const isLent = random() < 0.25;
  const listed = () =>
    control
      .listConversations()
      .flatMap(({ id, dialog, title }) => (dialog.length > 0 || title !== 'New Conversation' ? id : []));
  const isFree = () => !isSending() && !chatStreaming.isStreamingActiveConversation(activeId());

  function withNewText(): string {
    typed.push(`<${typed.length}>`);
    return `${composerText()} ${typed.at(-1)}`;
  }

  function edit(): void {
    const id = activeId();
    const storedIds = id ? control.readMessages(id).map(({ nodeId }) => nodeId) : [];
    const message = pick(
      shownMessagesOf(id).filter(({ role, nodeId = '' }) => role === 'user' && storedIds.includes(nodeId)),
    );
    if (!message || !isFree() || composerText()) return;
    const isRoot = message === shownMessagesOf(id)[0];
    handleEditUserMessage(message);
    // The text of an edit that was left may come back at this moment, and is deleted here.
    for (const mark of marksIn(composerText())) if (!message.content.includes(mark)) mayBeGone.add(mark);
    changeComposerText('');
    void send(withNewText());
    if (isRoot) mayStandTwice.add(typed.at(-1)!);
  }

  function regenerate(): void {
    const answer = pick(shownMessagesOf(activeId()).filter(({ role }) => role === 'assistant'));
    const [model] = modelCatalog();
    if (answer && model) void handleRegenerateWithModel(answer, model);
  }

  function switchBranch(): void {
    const question = pick(shownMessagesOf(activeId()).filter(({ assistantBranchMetadata }) => assistantBranchMetadata));
    if (!question?.nodeId || !isFree()) return;
    const state = { totalBranches: 2, currentIndex: 0, branchType: 'assistant' } as const;
    void handleBranchChange({ state, branchType: 'assistant', ownerNodeId: question.nodeId }, Math.floor(random() * 2));
  }

  function type(andSend: boolean): void {
    // The text of an edit that failed is kept as a plain one.
    const { editTarget } = screenState();
    if (editTarget && isSending()) return;
    const text = withNewText();
    if (editTarget) handleCancelEdit();
    changeComposerText(editTarget ? `${composerText()} ${text}` : text);
    if (andSend) void send(composerText());
  }

  function reload(): Promise<void> {
    fakeAppState.change('background');
    return restart(listed().includes(activeId() ?? '') ? activeId() : null);
  }

  /** What another tab saves. It began from an empty composer, and has its own new chat open, not the draft in the list. */
  async function typeInOtherTab(): Promise<void> {
    typed.push(`<${typed.length}>`);
    const text = typed.at(-1)!;
    const id = pick(listed());
    const created = control.listConversations().find((conversation) => conversation.id === id)?.creation_timestamp;
    const parkedId = await loadParkedNewChatDraftId();
    await withDrafts(async ({ read, write }) => {
      const { versions } = await read('__draft__');
      const key = !id || id === parkedId || versions.includes(String(created)) ? otherNewChats()[0]! : id;
      await write(key, withChange(await read(key), { from: EMPTY_DRAFT, to: { ...EMPTY_DRAFT, text } }));
    });
    for (const listener of fakeStoreListeners.all.keys()) listener();
  }

  /** Another account's sign-in removes what only the device has. */
  async function lendDevice(): Promise<void> {
    const onPortal = marksIn(JSON.stringify(control.listConversations().map(({ dialog, draft }) => [dialog, draft])));
    for (const mark of typed) (onPortal.includes(mark) ? mayStandTwice : mayBeGone).add(mark);
    await screen.changeAccount(SECOND_USER.email);
    changeComposerText(OTHER_TEXT);
    await screen.pass(random() * 3000);
    await screen.changeAccount();
  }

  const actions: [string, number, () => unknown][] = [
    ['send', 9, () => type(true)],
    ['type', 2, () => type(false)],
    ['edit', 2, edit],
    ['regenerate', 2, regenerate],
    ['switch the branch', 2, switchBranch],
    ['retry', 3, () => void (errorLine()?.canRetry && handleRetryLastSend())],
    ['stop', 3, () => chatStreaming.isStreamingActiveConversation(activeId()) && chatStreaming.stop()],
    ['switch', 5, () => switchTo(pick([null, ...listed()]) ?? null)],
    ['leave the app', 1, () => fakeAppState.change('background')],
    ['reload', 2, reload],
    ['type in another tab', 1, typeInOtherTab],
    ['lend the device', isLent ? 1 : 0, lendDevice],
    ['outage', 1, () => network.setOffline(true)],
    ['network returns', 3, () => network.setOffline(false)],
  ];
  const weighted = actions.flatMap((action) => Array<typeof action>(action[1]).fill(action));

  async function act(log: (line: string) => void): Promise<void> {
    const [name, , action] = pick(weighted)!;
    fakeAppState.change('active');
    if (preview()) return preview()?.answer(random() < 0.8);
    memory.note(name);
    await action();
    log(`USER ${name} in ${activeId()}, last text ${typed.at(-1)}`);
  }
  return { act, typed, isLent, mayStandTwice, mayBeGone, listed, memory };
}

/** Checks that an answer which a chat has shown stays there, whatever happens in other chats. */
function createMemory({ activeId, rows }: Screen) {
  const shown = new Map<string | null, number>();
  const changed = new Set<string | null>();
  const regenerated = new Set<string | null>();
  return {
    regenerated,
    /** Notes the actions that may take an answer off the screen. */
    note(action: string): void {
      if (action === 'regenerate') regenerated.add(activeId());
      if (['edit', 'regenerate', 'switch the branch', 'retry'].includes(action)) changed.add(activeId());
      if (['reload', 'lend the device'].includes(action)) shown.clear();
    },
    check(): void {
      // The answers are only counted, since a doubled event garbles a growing text.
      const count = rows().filter((text) => text.startsWith('#')).length;
      if (!changed.has(activeId())) expect(count).toBeGreaterThanOrEqual(shown.get(activeId()) ?? 0);
      shown.set(activeId(), count);
    },
  };
}

function expectScreenToMatchStorage({ control, activeId, entry, rows }: Screen): void {
  const id = activeId();
  if (!id) return;
  const stored = control.readMessages(id);
  const { failure, turn } = entry() ?? {};
  const unsent = lastUnsentOf(entry());
  const question = unsent?.args.userMessage;
  // An unsent edit is shown in place of the message that it replaces.
  const before = unsent?.args.operation ? stored.slice(0, rows().length - 1) : stored;
  expect(rows()).toEqual([...before.map(({ content }) => content), ...(question ? [question.content] : [])]);
  expect([isDialogHeld(id), Boolean(unsent && !unsent.error)]).toEqual([false, false]);

  const asked = failure?.retry?.userMessage ?? turn?.question;
  const answer = stored[stored.findIndex(({ nodeId }) => nodeId === asked?.nodeId) + 1];
  const isNewAnswer = failure?.retry ?? !turn?.earlierAnswerIds.includes(answer?.nodeId ?? '');
  if (asked && isNewAnswer && answer?.durableStreamingStatus === 'completed') expect(failure).toBeUndefined();
}

const shownInComposer = () => marksIn(`${composerText()} ${screenState().editTarget?.textBefore ?? ''}`);

/** A question has a second finished answer only after a regenerate. */
function questionsAnsweredTwice({ control }: Screen, regenerated: Set<string | null>): unknown[] {
  const nodes = control
    .listConversations()
    .flatMap((conversation) => (regenerated.has(conversation.id) ? [] : [...nodesById(conversation).values()]));
  const finishedAnswers = ({ type, response = [] }: DialogNode) =>
    type === 'user' ? response.filter(({ durableStreamingStatus }) => durableStreamingStatus === 'completed') : [];
  return nodes.filter(({ node }) => finishedAnswers(node).length > 1);
}

async function placesOfTexts({ control }: Screen, listed: string[]) {
  const nodes = control.listConversations().flatMap((conversation) => [...nodesById(conversation).values()]);
  const isStored = (nodeId?: string) => nodes.some(({ node }) => node.nodeId === nodeId);
  // A record must belong to a chat that a list shows. That of an edited first message lasts until it is answered.
  const records = (await loadUnsentRecords()).filter(({ args }) => listed.includes(args.conversationId));
  const unsent = records
    .map(({ args }) => args)
    .filter((args) => !(args.operation && isStored(args.userMessage.nodeId)));
  return {
    storage: nodes.flatMap(({ node }) => marksIn(node.text)),
    records: unsent.flatMap(({ userMessage }) => marksIn(userMessage.content)),
  };
}

/** Another tab of the same browser, in which the same user looks into chats, types, and sends failed messages again. */
function createOtherTab(
  screen: Screen,
  { listed, typed, isLent }: ReturnType<typeof createUser>,
  { mountChatScreen }: SecondTab,
  random: () => number,
) {
  let tab: ReturnType<SecondTab['mountChatScreen']> | undefined;
  return async (log: (line: string) => void): Promise<void> => {
    if (random() < 0.6) return;
    // A person is in one tab at a time, so a change of a draft that was begun here ends first.
    await screen.pass(1);
    const chats = [...listed(), null];
    tab ??= mountChatScreen(screen.control, screen);
    // Nobody types there in a chat from which a message is going out here.
    if (!isLent && !hasOutgoingMessage(tab.activeId()) && random() < 0.4) {
      typed.push(`<${typed.length}>`);
      // A text gets from one tab to the other sooner than a person.
      await screen.pass(1000);
      tab.type(typed.at(-1)!);
      await screen.pass(1000);
      return log(`OTHER TAB types ${typed.at(-1)} in ${tab.activeId()}`);
    }
    const mayLook = random() < 0.5;
    // Nor does anybody open the new chat's draft there while it is being sent here.
    if (mayLook && hasOutgoingMessage(null)) return;
    if (mayLook) tab.switchTo(chats[Math.floor(random() * chats.length)] ?? null);
    else void tab.retry();
    log(`OTHER TAB ${mayLook ? 'opens' : 'retries in'} ${tab.activeId()}`);
  };
}

/** The same user attaches files, which upload for up to 20 s. A reload ends that. */
function createAttacher({ control, uploads }: Screen, random: () => number) {
  const names: string[] = [];
  const found: string[] = [];
  answerUploads(async (name) => {
    const session = sessionSignal();
    await wait(random() * 20_000);
    if (session.aborted) found.push(name);
    return stored(name);
  });
  return {
    act(log: (line: string) => void): void {
      if (random() < 0.8) return;
      const name = `[${names.length}]`;
      names.push(name);
      uploads.addFiles([picked(name)]);
      log(`ATTACHES ${name}`);
    },
    lookIntoComposer: () => found.push(...uploads.getAttachments().map(({ metadata }) => metadata.filename)),
    async findMissing(): Promise<string[]> {
      const dialogs = control.listConversations().map(({ dialog }) => dialog);
      const messages = JSON.stringify([dialogs, await loadUnsentRecords()]);
      return names.filter((name) => !found.includes(name) && !messages.includes(name));
    },
  };
}

test.each(SEEDS)('nothing typed or answered is lost, whatever happens in whichever order (seed %i)', async (seed) => {
  const [random, networkRandom] = [seededRandom(seed), seededRandom(-seed)];
  const screen = await openChatScreenOnFakeClock();
  const { control, network, a, b, switchTo, pass, rows, activeId } = screen;
  const startMs = Date.now();
  const steps: string[] = [];
  const named = (line: string) => line.replaceAll(a, 'A').replaceAll(b, 'B');
  const log = (line: string) => void steps.push(`${Date.now() - startMs} ${named(line)}`);
  onTestFailed(() => void process.stderr.write(`Seed ${seed}\n${steps.join('\n')}\n`));

  const charsPerSecond = seed % 3 === 1 ? 3 : 20;
  for (let answer = 0; answer < STEPS + 1; answer++) {
    const error = random() < 0.1 ? 'Overloaded' : undefined;
    const storeAfterMs = random() < 0.25 ? random() * 12_000 : 0;
    control.scriptAnswer({ text: `#${answer} ${'word '.repeat(6)}end`, charsPerSecond, error, storeAfterMs });
  }
  if (random() < 0.3) control.switchOn('answer-stored-growing');
  if (seed % 4 === 0) {
    control.patchSettings({ orvaneMode: 'preview' });
    await queryClient.refetchQueries(settingsQuery);
  }
  const { carry: carryFaithfully } = network;
  const carry = unreliableNetwork(networkRandom, random() * 0.2, log);
  network.carry = (exchange) => carry(lostInReloadUnlessRecorded(exchange));

  const user = createUser(screen, random);
  const otherTab =
    seed % 5 === 2 ? createOtherTab(screen, user, await secondTab, seededRandom(seed + 0.5e9)) : undefined;
  const attacher = seed % 5 === 4 && !user.isLent ? createAttacher(screen, seededRandom(seed + 0.25e9)) : undefined;
  switchTo(a);
  for (let step = 0; step < STEPS; step++) {
    await user.act(log);
    await otherTab?.(log);
    attacher?.act(log);
    user.memory.check();
    await pass(random() < 0.15 ? random() * 45_000 : random() * 2500);

    log(`  shows ${rows().join(' | ')}; ${JSON.stringify(screen.errorLine()) ?? ''}`);
    const marks = rows()
      .flatMap(marksIn)
      .filter((mark) => !user.mayStandTwice.has(mark));
    const answers = rows().flatMap((text) => text.match(/^#\d+ /) ?? []);
    expect([...marks, ...answers]).toEqual([...new Set([...marks, ...answers])]);
    if (activeId() !== b) expect(rows()).not.toContain('b1');
    user.memory.check();
  }

  log('ALL IS WELL AGAIN');
  network.carry = carryFaithfully;
  network.setOffline(false);
  fakeAppState.change('active');
  await pass(SETTLING_MS);
  // A chat that never loaded shows its error with "Try again", and one at rest learns from another read what was asked
  // in another tab.
  const openId = activeId();
  if (openId && (otherTab || !cachedConversation(openId))) markConversationStale(openId);
  await Promise.all([screen.answerPreview(true), pass(SETTLING_MS)]);
  expectScreenToMatchStorage(screen);

  async function visit(id: string | null): Promise<void> {
    switchTo(id);
    await pass(10_000);
    // A message whose chat was left during its privacy check shows its preview now.
    if (screen.preview()) await Promise.all([screen.answerPreview(true), pass(SETTLING_MS)]);
  }
  // Leaving the new chat parks its text, and opening that draft takes the text out of the new chat.
  await visit(null);
  await visit(b);
  const composers: string[] = [];
  for (const id of [...user.listed(), null]) {
    await visit(id);
    expectScreenToMatchStorage(screen);
    composers.push(...shownInComposer());
    attacher?.lookIntoComposer();
  }
  // The other tab has a new chat of its own.
  const leftThere = await withDrafts(({ read }) => Promise.all(otherNewChats().map(read)));
  composers.push(...leftThere.flatMap(({ text }) => marksIn(text)));
  const places = { ...(await placesOfTexts(screen, user.listed())), composers };
  const found = Object.values(places).flat();
  const count = (mark: string) => found.filter((other) => other === mark).length;
  const standsTwice = (mark: string) => count(mark) > 1 && !user.mayStandTwice.has(mark);
  const misplaced = user.typed.filter((mark) => (count(mark) === 0 && !user.mayBeGone.has(mark)) || standsTwice(mark));
  expect(misplaced, JSON.stringify(places)).toEqual([]);
  expect((await attacher?.findMissing()) ?? []).toEqual([]);
  expect(JSON.stringify(control.listConversations())).not.toContain(OTHER_TEXT);
  expect(marksIn(JSON.stringify(control.listConversations(SECOND_USER.email)))).toEqual([]);
  expect(questionsAnsweredTwice(screen, user.memory.regenerated)).toEqual([]);
  expect([control.openStreams(), useSendFlows.getState()]).toEqual([0, {}]);
});
