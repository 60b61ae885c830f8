import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { persistAccountOrvaneMode } from '@/api/settings/accountSettings';
import { changeEncryptionMode } from '@/chat-settings/chat/changeChatSettings';
import { pickChatModel } from '@/chat/pickChatModel';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { accountSettings, awaitInitialQueries, modelCatalog } from '@/chat/state/portalData';
import { sendFlowOf } from '@/chat/state/sendFlows';
import { encryptionModeToOrvaneMode } from '@/core/settings/chatModes';
import { emptyOrvanePreviewMetadata } from '@/core/settings/orvaneResults';
import type { EncryptionMode } from '@/core/settings/types';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { eventually, openChatScreen, openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { stubEndpoints } from '@/testing/stubEndpoints';
import type { FaultRule } from '../../../portal/control/FaultRule.ts';
import { runOrvaneGate, withOrvaneResult } from './privacyGate';

const CONFIG = { orvane: { enabled: true, autoDetectBiases: false } };
const ENTITY = { text: 'a@b.de', replacementId: 'E1', type: 'email', source: 'pattern' };
const FOUND = { entities: [{ ...ENTITY, offset: 3 }], metadata: { entitiesDetected: 5 } };
const refusal = () => new Response(null, { status: 500 });
const record = (fields: object) => expect.objectContaining(fields);

it.each<[string, EncryptionMode, unknown, object]>([
  [
    'attaches what it found',
    'auto',
    FOUND,
    { action: 'send', metadata: record({ encrypted: true, entities: [ENTITY], entitiesDetected: 5 }) },
  ],
  ['attaches nothing when it found nothing', 'auto', {}, { action: 'send' }],
  ['sends after a failure', 'auto', refusal(), { action: 'send' }],
  [
    'shows an empty result',
    'preview',
    {},
    { action: 'preview', checkFailed: false, metadata: record({ encrypted: false, entitiesDetected: 0 }) },
  ],
  [
    'says that the check failed',
    'preview',
    refusal(),
    { action: 'preview', checkFailed: true, metadata: record({ entities: [] }) },
  ],
  [
    'takes an unreadable answer for a failure',
    'preview',
    { entities: 3 },
    { action: 'preview', checkFailed: true, metadata: record({ entities: [] }) },
  ],
])('%s in %s mode', async (_name, mode, answer, outcome) => {
  const sent = stubEndpoints({ 'POST /api/orvane/encrypt': () => answer });
  expect(await runOrvaneGate(' Hi ', mode, CONFIG)).toEqual(outcome);
  expect(sent.map(({ body }) => body)).toEqual([{ text: 'Hi', options: { detect_pii: true, detect_biases: false } }]);
});

it('sends no request when the portal or the chat has the check off', async () => {
  const sent = stubEndpoints({});
  expect([await runOrvaneGate('Hi', 'preview', {}), await runOrvaneGate('Hi', 'off', CONFIG)]).toEqual([
    { action: 'send' },
    { action: 'send' },
  ]);
  expect(sent).toEqual([]);
});

it('shows the preview as soon as that mode is chosen, also while the choice is being saved', async () => {
  const { control, a, open, send, preview, answerPreview, chatRequests } = await openChatScreen();
  await open(a);
  control.addFault({ method: 'POST', path: '/api/storage?type=settings', delayMs: 100 });
  const save = persistAccountOrvaneMode('preview');
  for (const text of ['Meanwhile', 'Afterwards']) {
    await send(text);
    expect([preview()?.checkFailed, chatRequests()]).toEqual([false, []]);
    await answerPreview(false);
    await save;
  }
});

describe('a mode that was changed on another device', () => {
  async function start(before: string, metadata?: object) {
    const screen = await openChatScreen((control) => control.patchSettings({ orvaneMode: before }));
    await awaitInitialQueries(null);
    const id = metadata ? screen.control.addConversation({ title: 'C', metadata }) : null;
    if (id) await screen.open(id);
    return { ...screen, id, isAsked: () => sendFlowOf(id)?.preview !== undefined };
  }

  it.each<[string, string, string, object | undefined, boolean]>([
    ['auto', 'preview', 'a new chat', undefined, true],
    ['preview', 'disabled', 'a new chat', undefined, false],
    ['disabled', 'preview', 'a chat', {}, true],
    ['preview', 'disabled', 'a chat', {}, false],
    ['auto', 'preview', 'a chat with a mode of its own', { orvaneMode: 'auto' }, false],
  ])('from %s to %s counts for the next message in %s', async (before, after, _chat, metadata, opensPreview) => {
    const { control, send, isAsked } = await start(before, metadata);
    control.patchSettings({ orvaneMode: after });
    await send('kim@example.com');
    expect(isAsked()).toBe(opensPreview);
  });

  it("doesn't undo a chat's own mode, also when that chat is left at once", async () => {
    const { control, b, id, switchTo, send, isAsked, chatRequests } = await start('auto', { orvaneMode: 'preview' });
    control.patchSettings({ orvaneMode: 'disabled' });
    const sending = send('kim@example.com');
    switchTo(b);
    await sending;
    expect([isAsked(), chatRequests()]).toEqual([true, []]);
    sendFlowOf(id)?.preview?.answer(false);
  });

  it('holds a message up for 3 s at most when the settings get no answer', async () => {
    const { control, a, visit, ask, pass, chatRequests } = await openChatScreenOnFakeClock();
    await visit(a);
    control.addFault({ method: 'GET', path: '/api/storage?type=settings', delayMs: 600_000 });
    await ask('Hello', 2900);
    expect(chatRequests()).toEqual([]);
    await pass(1000);
    expect(chatRequests()).toHaveLength(1);
  });

  it('is not asked for while the portal has the check switched off', async () => {
    const { control, send, chatRequests } = await openChatScreen((portal) => portal.setPublicConfig({}));
    await awaitInitialQueries(null);
    control.clearRequests();
    await send('Hello');
    await eventually(() => expect(chatRequests()).toHaveLength(1));
    expect(control.requests({ method: 'GET', path: '/api/storage?type=settings' })).toEqual([]);
  });
});

it('shows the preview once an administrator has switched the check on', async () => {
  const { control, a, restart, ask, pass, preview, chatRequests } = await openChatScreenOnFakeClock();
  control.patchSettings({ orvaneMode: 'preview' });
  control.setPublicConfig({});
  await restart(a);
  await pass(1000);
  control.setPublicConfig({ orvane: { enabled: true } });
  await pass(120_000);
  await ask('kim@example.com', 5000);
  expect([preview()?.checkFailed, chatRequests()]).toEqual([false, []]);
});

it.each([
  ['preview', 'auto', 'disabled'],
  ['auto', 'auto', 'preview'],
  ['disabled', 'preview', 'disabled'],
])('an account in mode "%s" that is locked in "%s" asks in a chat whose own mode is "%s"', async (...modes) => {
  const [orvaneMode, value, own] = modes;
  const { control, open, send, preview } = await openChatScreen((portal) => {
    portal.patchSettings({ orvaneMode });
    const mode = { visible: true, editable: false, value };
    portal.setPublicConfig({ orvane: { enabled: true }, userControls: { orvane: { mode } } });
  });
  await awaitInitialQueries(null);
  await open(control.addConversation({ title: 'Own', metadata: { orvaneMode: own } }));
  await send('kim@example.com');
  expect(preview()).toBeDefined();
});

it.each<[string, string, EncryptionMode, FaultRule[]?]>([
  ['on another device', 'auto', 'preview'],
  ['on another device', 'preview', 'off'],
  ['in its sheet', 'auto', 'preview', []],
  ['in its sheet', 'preview', 'off', []],
  [
    'in its sheet but not saved',
    'auto',
    'preview',
    [{ method: 'POST', path: '/api/storage?type=settings', status: 500 }],
  ],
])('a new chat that is left during its first check goes on in the mode chosen %s (%s, then %s)', async (...change) => {
  const [, before, mode, saveFaults] = change;
  const { control, b, activeId, switchTo, send, preview, answerPreview, atRest } = await openChatScreen((portal) =>
    portal.patchSettings({ orvaneMode: before }),
  );
  await awaitInitialQueries(null);
  control.addFault({ path: '/api/orvane/encrypt', delayMs: 100, times: 1 }, ...(saveFaults ?? []));
  if (!saveFaults) control.patchSettings({ orvaneMode: encryptionModeToOrvaneMode(mode) });
  const sending = send('First');
  switchTo(b);
  switchTo(null);
  if (saveFaults) await changeEncryptionMode('__draft__', mode).catch(() => undefined);
  await sending;
  await answerPreview(true);
  await atRest(activeId()!);
  await send('kim@example.com');
  expect(preview() !== undefined).toBe(mode === 'preview');
});

describe('the mode that was chosen last', () => {
  const SAVE = { method: 'POST', path: '/api/storage?type=settings' };

  async function start(orvaneMode: string) {
    const screen = await openChatScreenOnFakeClock();
    screen.control.patchSettings({ orvaneMode });
    await screen.restart(screen.a);
    await screen.pass(1000);
    const isAsked = async (id: string | null) => {
      await screen.visit(id);
      await screen.ask('kim@example.com', 5000);
      const isShown = screen.preview() !== undefined;
      await Promise.all([screen.answerPreview(false), screen.pass(1000)]);
      return isShown;
    };
    const choose = async (mode: EncryptionMode, ms = 1000) => {
      void changeEncryptionMode(screen.activeId()!, mode).catch(() => undefined);
      await screen.pass(ms);
    };
    return { ...screen, isAsked, choose };
  }

  it.each<[string, EncryptionMode, boolean, boolean]>([
    ['auto', 'preview', true, true],
    ['preview', 'off', false, true],
  ])('of an account in %s mode, a refused "%s" opens the preview here: %s, elsewhere: %s', async (...change) => {
    const [stored, choice, here, elsewhere] = change;
    const { control, a, b, isAsked, choose } = await start(stored);
    control.addFault({ ...SAVE, status: 500 });
    await choose(choice);
    expect([await isAsked(b), await isAsked(a)]).toEqual([elsewhere, here]);
  });

  it('is "preview" also after a reload before it was saved, and is saved then', async () => {
    const { control, a, b, restart, isAsked, choose, pass } = await start('preview');
    control.addFault({ ...SAVE, delayMs: 500 });
    await choose('off', 600);
    await choose('preview', 100);
    await restart(a);
    expect(control.readSettings().orvaneMode).toBe('disabled');
    expect(await isAsked(b)).toBe(true);
    await pass(5000);
    expect(control.readSettings().orvaneMode).toBe('preview');
  });

  it('counts when another tab is still saving it, and no longer than that', async () => {
    const { b, isAsked } = await start('disabled');
    await keyValueStore.set(deviceKeys.unsavedPreviewMode, 'preview');
    expect(await isAsked(b)).toBe(true);
    await keyValueStore.remove(deviceKeys.unsavedPreviewMode);
    expect(await isAsked(b)).toBe(false);
  });

  it('also replaces the mode that a chat has of its own, before that is stored and after a restart', async () => {
    const { control, a, isAsked, choose, restart } = await start('auto');
    const own = control.addConversation({ title: 'Own', metadata: { orvaneMode: 'disabled' } });
    expect(await isAsked(own)).toBe(false);
    const path = '/api/storage?type=dialog';
    control.addFault({ method: 'PATCH', path, body: {} }, { method: 'PUT', path, delayMs: 3000 });
    await choose('preview');
    expect([await isAsked(own), await isAsked(a)]).toEqual([true, true]);
    await restart(a);
    expect(await isAsked(own)).toBe(true);
  });

  it("replaces a chat's own mode by a PATCH where that is enough, since other devices may be changing the document", async () => {
    const { control, visit, choose } = await start('auto');
    await visit(control.addConversation({ title: 'Own', metadata: { orvaneMode: 'disabled' } }));
    await choose('preview');
    expect(control.listConversations()).toContainEqual(record({ metadata: record({ orvaneMode: 'preview' }) }));
    expect(control.requests({ method: 'PUT' })).toEqual([]);
  });

  it('is the one from the settings, also in a chat that has just chosen another', async () => {
    const { a, isAsked, choose, pass } = await start('preview');
    await choose('auto', 0);
    void persistAccountOrvaneMode('preview');
    await pass(1000);
    expect(await isAsked(a)).toBe(true);
  });
});

it('a chat that is opened while a choice of "off" is being undone still shows the preview', async () => {
  const { control, a, b, open, send, preview } = await openChatScreen((portal) =>
    portal.patchSettings({ orvaneMode: 'preview' }),
  );
  await awaitInitialQueries(null);
  await open(a);
  control.addFault({ method: 'POST', path: '/api/storage?type=settings', delayMs: 100 });
  const saves = [changeEncryptionMode(a, 'off'), changeEncryptionMode(a, 'preview')];
  await eventually(() => expect(accountSettings()?.orvaneMode).toBe('disabled'));
  await open(b);
  await Promise.all(saves);
  await send('kim@example.com');
  expect(preview()).toBeDefined();
});

describe('an account in preview mode', () => {
  const CONFIG_READ = { path: '/api/config/public' };
  const SETTINGS_READ = { method: 'GET', path: '/api/storage?type=settings' };

  async function start(...faults: FaultRule[]) {
    const screen = await openChatScreen((control) => {
      control.patchSettings({ orvaneMode: 'preview' });
      control.addFault(...faults);
    });
    const leaks = () => ['/api/chat', '/api/plugins/detect'].flatMap((path) => screen.control.requests({ path }));
    return { ...screen, leaks };
  }

  it.each<[string, FaultRule[], boolean]>([
    ['are still on their way', [], false],
    ['fail for the config', [{ ...CONFIG_READ, status: 500 }], true],
    ['fail for the settings', [{ ...SETTINGS_READ, status: 500 }], true],
    ['fail for the conversation', [{ method: 'GET', path: '/api/storage?type=dialog', status: 500 }], true],
  ])('gets the preview when the initial queries %s', async (_name, faults, checkFailed) => {
    const { a, switchTo, send, preview, leaks } = await start(...faults);
    switchTo(a);
    pickChatModel('auto');
    await send('kim@example.com');
    expect([preview()?.checkFailed, leaks()]).toEqual([checkFailed, []]);
  });

  it('gets the preview in time when an initial query hangs', async () => {
    const { send, preview, leaks } = await start({ ...CONFIG_READ, delayMs: 600_000 });
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    const sending = send('kim@example.com');
    await eventually(() => expect(modelCatalog()).not.toEqual([]));
    vi.advanceTimersByTime(30_000);
    await sending;
    expect([preview()?.checkFailed, leaks()]).toEqual([true, []]);
  });

  it('gets it again in a chat that began before the settings could be read', async () => {
    const { control, send, preview, answerPreview, activeId, atRest } = await start({ ...SETTINGS_READ, status: 500 });
    await send('First');
    await answerPreview(true);
    await atRest(activeId()!);
    control.clearFaults();
    await send('kim@example.com');
    expect(preview()?.checkFailed).toBe(false);
  });

  it("gets it for every message while the conversation, which may have its own mode, can't be read", async () => {
    const { control, a, visit, ask, preview, answerPreview, pass } = await openChatScreenOnFakeClock();
    control.addFault({ method: 'GET', path: '/api/storage?type=dialog', status: 500 });
    await visit(a);
    pickChatModel('auto');
    for (const text of ['First', 'Second']) {
      await ask(text, 5000);
      expect(preview()?.checkFailed).toBe(true);
      await Promise.all([answerPreview(true), pass(30_000)]);
    }
  });

  it('keeps it while an older choice of "Disabled" is saved before the newest', async () => {
    const {
      control,
      send,
      preview: shownPreview,
      leaks,
    } = await start({ ...SETTINGS_READ, method: 'POST', skip: 1, delayMs: 500 });
    await awaitInitialQueries(null);
    const [disabled, preview] = [
      changeEncryptionMode('__draft__', 'off'),
      changeEncryptionMode('__draft__', 'preview'),
    ];
    await disabled;
    await send('kim@example.com');
    expect([control.readSettings().orvaneMode, leaks()]).toEqual(['disabled', []]);
    expect(shownPreview()).toBeDefined();
    await preview;
  });
});

describe("an account's next session", () => {
  const SETTINGS_READ = { method: 'GET', path: '/api/storage?type=settings' };

  async function start(orvaneMode: string, chat: 'the new chat' | 'an answered chat') {
    const screen = await openChatScreen((control) => control.patchSettings({ orvaneMode }));
    // Only a device that a sign-in has claimed knows its account again.
    await screen.changeAccount();
    await awaitInitialQueries(null);
    if (chat === 'an answered chat') await screen.open(screen.a);
    return screen;
  }

  it.each<[string, string, string, 'the new chat' | 'an answered chat', FaultRule[], string]>([
    ['asks in the chat that was new', 'preview', 'preview', 'the new chat', [], 'preview'],
    ['follows a change to a weaker mode', 'preview', 'disabled', 'an answered chat', [], 'sent'],
    [
      'trusts no weaker mode before it has read one',
      'disabled',
      'preview',
      'an answered chat',
      [{ ...SETTINGS_READ, status: 500 }],
      'preview',
    ],
  ])('%s', async (_what, before, after, chat, faults, outcome) => {
    const { control, changeAccount, send, preview, chatRequests } = await start(before, chat);
    control.patchSettings({ orvaneMode: after });
    control.addFault(...faults);
    await changeAccount();
    await send('kim@example.com');
    await eventually(() => expect([preview() && 'preview', chatRequests()[0] && 'sent']).toContain(outcome));
  });

  it.each<[string, EncryptionMode, 'the new chat' | 'an answered chat']>([
    ['preview', 'off', 'the new chat'],
    ['auto', 'preview', 'the new chat'],
    ['auto', 'preview', 'an answered chat'],
  ])('asks when the last one ended while "%s" was being changed to "%s" in %s', async (before, choice, chat) => {
    const { control, activeId, changeAccount, send, preview } = await start(before, chat);
    control.clearRequests();
    control.addFault({ ...SETTINGS_READ, times: 1, delayMs: 1000 });
    const save = changeEncryptionMode(activeId() ?? '__draft__', choice).catch(() => undefined);
    await eventually(() => expect(control.requests(SETTINGS_READ)).toHaveLength(1));
    await changeAccount();
    await send('kim@example.com');
    expect(preview()).toBeDefined();
    await save;
  });
});

it('also checks a message that is sent again, unless the user has confirmed that text before', async () => {
  const { control, a, visit, ask, preview, answerPreview, pass, chatRequests } = await openChatScreenOnFakeClock();
  control.addFault({ path: '/api/chat', status: 500, times: 2 });
  await visit(a);
  useChatSettingsStore.getState().patch(a, { encryptionMode: 'off' });
  await ask('kim@example.com', 1000);
  useChatSettingsStore.getState().patch(a, { encryptionMode: 'preview' });
  void handleRetryLastSend();
  await pass(1000);
  expect([preview()?.checkFailed, chatRequests().length]).toEqual([false, 1]);
  await Promise.all([answerPreview(true), pass(1000)]);
  await Promise.all([handleRetryLastSend(), pass(1000)]);
  expect([preview(), chatRequests().length]).toEqual([undefined, 3]);
});

it('takes the result of the old text off an edited message', () => {
  const orvaneMetadata = { ...emptyOrvanePreviewMetadata(), entities: [ENTITY] };
  const edited = { role: 'user' as const, content: 'Write to me', orvaneMetadata };
  expect(withOrvaneResult(edited, undefined, 'Write to a@b.de')).not.toHaveProperty('orvaneMetadata');
  expect(withOrvaneResult(edited, undefined, 'Write to me').orvaneMetadata).toBe(orvaneMetadata);
});
