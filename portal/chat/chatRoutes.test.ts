/*
 * Drives the chat endpoints of a freshly opened portal as a client would and compares the streamed
 * events with what ends up in storage. `openChat` opens the portal and binds the helpers of
 * `chatIn` to one conversation. A test either runs `turn`, which posts and then reads the stream
 * to its end, or calls `post` and `open` separately to act while the answer is still running.
 * `control` is the way round HTTP: it scripts answers and switches faults on before the post, and
 * reads messages and titles back afterwards.
 */
import { crc32 } from 'node:zlib';
import { describe, expect, test } from 'vitest';
import { DEMO_CHATS } from '../seed/ids.ts';
import { openPortal, readEvents, type TestPortal } from '../testing/openPortal.ts';
import type { JsonRecord } from '../values.ts';

/**
 * One repeat is 25 UTF-16 units, as the emoji takes two, so the whole is 500 units long. The emoji
 * makes a piece that is cut inside a surrogate pair show up as a difference in the compared text.
 */
const TEXT = 'An answer with 🥧 in it. '.repeat(20);

function chatIn(portal: TestPortal, id: string) {
  // `fields` is spread last, so it can replace any default, even `id`. When it brings its own
  // `messages`, `content` has no effect.
  const post = (fields: JsonRecord = {}, content = 'Hello there') =>
    portal.ask('POST', '/api/chat', {
      model: { id: 'auto' },
      messages: [{ role: 'user', content, nodeId: 'sent' }],
      conversationId: id,
      id,
      usePolling: true,
      ...fields,
    });
  // Resolves with the reply itself, which lets a test look at the status or keep the stream
  // unread.
  const open = () => portal.send('POST', `/api/sse/conversation/${id}`);
  const follow = async () => readEvents(await open());
  return {
    post,
    open,
    follow,
    messages: () => portal.control.readMessages(id),
    nodeIdAt: (position: number) => portal.control.readMessages(id)[position]?.nodeId,
    // Checks for the 202 first, so that a refused request fails here with its status and not later
    // in a confusing stream.
    async turn(...request: Parameters<typeof post>) {
      expect(await post(...request)).toMatchObject({ status: 202 });
      return follow();
    },
  };
}

async function openChat(id = DEMO_CHATS.short) {
  const portal = await openPortal();
  return { ...portal, chat: chatIn(portal, id), statusPath: `/api/streaming-status/${id}` };
}

/**
 * The parent is the user message that gets a further answer. Its text comes from storage, so the
 * `content` that `post` still sends plays no part.
 */
function regenerate(parentNodeId: unknown) {
  return { operation: { type: 'regenerate', branchingContext: { type: 'assistant_branch', parentNodeId } } };
}

/**
 * The target is the answer below which the new version is added. With 'ROOT' as the parent it is
 * the first message itself.
 */
function edit(parentNodeId: unknown, targetNodeId: unknown) {
  return { operation: { type: 'edit', branchingContext: { type: 'user_branch', parentNodeId, targetNodeId } } };
}

describe('a turn', () => {
  test('stores the message first, streams pieces that add up to the stored answer, and names the chat', async () => {
    const portal = await openPortal();
    const { body } = await portal.ask('POST', '/api/storage?type=dialog', { title: 'New Conversation', dialog: [] });
    const chat = chatIn(portal, body.id);
    // A stored conversation is not enough to open a stream: there must have been a turn.
    expect((await chat.open()).status).toBe(404);
    await chat.post({}, 'Think, use tools');
    // `toMatchObject` also compares the length of a list, so this proves that the question is
    // stored while no answer is yet.
    expect(chat.messages()).toMatchObject([{ nodeId: 'sent', parentNodeId: 'ROOT' }]);

    const events = await chat.follow();
    // `join` writes undefined as nothing, so events without a `text` add nothing to the sum.
    const text = events.map(({ data }) => data.text).join('');
    expect(events[0]).toMatchObject({ event: 'snapshot', data: { status: 'thinking', currentText: '' } });
    expect(events.at(-1)?.data).toMatchObject({ status: 'completed', currentText: text });
    // Revisions count from 1 without a gap, the snapshot included.
    expect(events.map(({ data }) => data.streamRevision)).toEqual(events.map((_, index) => index + 1));
    expect(chat.messages()[1]).toMatchObject({
      content: text,
      metadata: {
        reasoningTrace: { text: expect.any(String) },
        toolActivity: [
          { toolName: 'websearch', count: 3 },
          { toolName: 'webget', count: 2 },
        ],
      },
    });
    // 'New Conversation' counts as a placeholder title, which is why the first message replaces
    // it.
    expect(portal.control.readConversation(body.id)?.title).toBe('Think, use tools');
  });

  test('stopped, keeps the text so far and a rename made meanwhile', async () => {
    const { ask, chat, control, statusPath } = await openChat();
    // 'An answer' is 9 characters long, so the answer halts right after it.
    control.scriptAnswer({ text: TEXT, holdAfter: 9 });
    // Not awaited: the held stream ends only once the answer is stopped below.
    const events = chat.turn();
    await expect.poll(async () => (await ask('GET', statusPath)).body.currentText).toBe('An answer');
    // The rename falls between the start of the answer and its storing, so it survives only if
    // storing reads the conversation afresh.
    await ask('PATCH', `/api/storage?type=dialog&id=${DEMO_CHATS.short}`, { title: 'Renamed' });

    // The two requests run one after the other. The first stops the answer, and the second finds
    // nothing left to stop.
    expect([(await ask('DELETE', statusPath)).status, (await ask('DELETE', statusPath)).status]).toEqual([200, 404]);
    await events;
    expect(chat.messages().at(-1)).toMatchObject({
      content: 'An answer',
      durableStreamingStatus: 'interrupted',
      metadata: { interrupted_by_user: true },
    });
    expect(control.readConversation(DEMO_CHATS.short)?.title).toBe('Renamed');
    await expect.poll(() => control.openStreams()).toBe(0);
  });

  test('goes on when another request is refused', async () => {
    const { ask, chat, control, statusPath } = await openChat();
    // Held before the first character, the turn stays at 'thinking' for as long as the test needs.
    control.scriptAnswer({ text: TEXT, holdAfter: 0 });
    await chat.post();
    // The message to answer is unknown, which shows up in the trial placement, before the running
    // answer would be settled.
    expect((await chat.post(regenerate('unknown'))).status).toBe(400);
    expect((await ask('GET', statusPath)).body.status).toBe('thinking');
  });

  test('cut half way, goes on from the whole text so far', async () => {
    const { chat, control } = await openChat();
    // The hold at 400 of 500 units keeps the answer unfinished until the second stream is open.
    control.scriptAnswer({ text: TEXT, holdAfter: 400 });
    control.switchOn('stream-closes-half-way');
    // A stream that ends on a text piece was cut, since a finished one ends with a status event.
    expect((await chat.turn()).at(-1)?.event).toBe('text-delta');
    const second = await chat.open();
    control.releaseAnswers();
    const [snapshot, ...rest] = await readEvents(second);
    // The snapshot's text plus the later pieces must give the text exactly, so nothing may be lost
    // or sent twice between the two streams.
    expect([snapshot?.data.currentText, ...rest.map(({ data }) => data.text)].join('')).toBe(TEXT);
  });

  test('failed, is retried without storing the message twice', async () => {
    const { chat } = await openChat();
    expect((await chat.turn({}, 'error')).at(-1)?.data.status).toBe('error');
    // The second post repeats the node id 'sent', so it counts as a retry. The word 'error' fails
    // a message's first answer only.
    expect((await chat.turn({}, 'error')).at(-1)?.data.status).toBe('completed');
    // Two seeded messages, the question once and its latest answer. A question stored twice would
    // make the path longer.
    expect(chat.messages()).toHaveLength(4);
  });

  test('in scrambled pieces, is whole once the damaged piece is left out', async () => {
    const { chat, control } = await openChat();
    control.scriptAnswer({ text: TEXT });
    control.switchOn('stream-chunked');
    const chunks = (await chat.turn()).filter(({ event }) => event === 'chunk').map(({ data }) => data);
    // The checksum covers the piece as text, so a damaged piece is recognised before anything is
    // parsed.
    const intact = chunks.filter(({ data, checksum }) => crc32(String(data)) === checksum);
    expect(intact).toHaveLength(chunks.length - 1);
    // Pieces arrive out of order, and only by `seq` do they join into readable JSON.
    const pieces = intact.sort((a, b) => Number(a.seq) - Number(b.seq)).map(({ data }) => data);
    expect(JSON.parse(pieces.join('')).currentText).toBe(TEXT);
  });

  test('stored late, is missing at the end of the stream but stands before the next message', async () => {
    const { chat, control } = await openChat();
    control.switchOn('answer-stored-late');
    await chat.turn();
    // The two seeded messages and the question: the stream is over, but its answer is still held
    // back.
    expect(chat.messages()).toHaveLength(3);
    // A node id of its own is needed here, because the default 'sent' would be taken as a retry of
    // the stored message. Posting settles the previous turn, which puts the late answer in place
    // first.
    await chat.post({ messages: [{ role: 'user', content: 'Next', nodeId: 'next' }] });
    expect(chat.messages().slice(3)).toMatchObject([{ durableStreamingStatus: 'completed' }, { nodeId: 'next' }]);
  });
});

describe('branches', () => {
  test('an edit becomes the shown version below its answer', async () => {
    const { chat } = await openChat(DEMO_CHATS.statistics);
    // Index 1 names the version that this edit is about to add. The existing follow-up is index 0,
    // so the path entry points at nothing until the edit is placed.
    const activePath = [{ nodeId: chat.nodeIdAt(1), activeIndex: 1, branchType: 'user' }];
    await chat.turn({ ...edit(chat.nodeIdAt(0), chat.nodeIdAt(1)), activePath });
    expect(chat.messages()).toMatchObject([
      {},
      { activeUserBranchIndex: 1, userBranchMetadata: { totalBranches: 2 } },
      { nodeId: 'sent' },
      { role: 'assistant' },
    ]);
  });

  test('a message gets ten answers and no more', async () => {
    const { chat } = await openChat();
    // Nine rounds on top of the seeded answer make ten, so the last one has index 9 and calls
    // itself number 10.
    for (let count = 1; count < 10; count += 1) await chat.turn(regenerate(chat.nodeIdAt(0)));
    expect(chat.messages()).toMatchObject([
      { activeAssistantBranchIndex: 9, assistantBranchMetadata: { totalBranches: 10 } },
      { content: expect.stringContaining('number 10') },
    ]);
    expect((await chat.post(regenerate(chat.nodeIdAt(0)))).body.error).toContain('at most 10');
  });

  test('a message below a branch needs the path, and goes where that leads', async () => {
    const { chat } = await openChat(DEMO_CHATS.branched);
    // Without `activePath` the server can't tell which of several branches the sender is looking
    // at, so it refuses to guess.
    expect((await chat.post()).body.code).toBe('BRANCH_CONTEXT_REQUIRED');
    // Index 1 selects the second answer below the third message, and the new message must land
    // under that answer.
    await chat.turn({ activePath: [{ nodeId: chat.nodeIdAt(2), activeIndex: 1, branchType: 'assistant' }] });
    expect(chat.messages().slice(3)).toMatchObject([{ modelId: 'qwen3-coder' }, { nodeId: 'sent' }, {}]);
  });
});

// The first five bodies already fail in `readChatRequest`. The last four are well formed and fail
// in `placeMessage`, because they don't fit the stored conversation.
test.each([
  [{ messages: [] }, 'exactly one user message'],
  [{ messages: [{ role: 'user', content: ' ', nodeId: 'n' }] }, 'neither text nor files'],
  [{ model: { id: 'gpt-4.1' } }, 'not available'],
  [{ id: 'another' }, 'must repeat'],
  [{ groundingUserInitiated: false }, 'groundingUserInitiated'],
  [{ activeDialogIndex: 3 }, 'names no first message'],
  [{ activeDialogIndex: 0, activePath: [{ nodeId: 'x', activeIndex: 0, branchType: 'user' }] }, 'unknown message'],
  [edit('ROOT', 'sent'), 'Save the edited first message'],
  [regenerate('x'), 'no user message'],
])('refuses %j and changes nothing', async (fields, reason) => {
  const { chat, control } = await openChat(DEMO_CHATS.branched);
  const before = control.readConversation(DEMO_CHATS.branched);
  expect(await chat.post(fields)).toMatchObject({ status: 400, body: { error: expect.stringContaining(reason) } });
  // Placing may change the tree before it refuses, so this holds only because the route works on a
  // copy.
  expect(control.readConversation(DEMO_CHATS.branched)).toEqual(before);
});
