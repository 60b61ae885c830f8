import { expect, test } from 'vitest';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import { screenState } from '@/chat/state/screenState';
import { composerText } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeStreamingFetch } from '@/platform/streamingFetch/streamingFetch.fake';
import { wait } from '@/platform/wait';
import { eventually, openChatScreen } from '@/testing/openChatScreen';

const SEEDS = [1, 2, 3, 4, 5];
const STEPS = 25;

function seededRandom(seed: number): () => number {
  let state = seed * 7919;
  return () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
}

/** Delays some events, doubles some, and now and then ends the stream in the middle of one. */
function disturb(random: () => number): TransformStream<Uint8Array, Uint8Array> {
  return new TransformStream({
    async transform(bytes, stream) {
      const roll = random();
      if (roll < 0.04) {
        stream.enqueue(bytes.slice(0, Math.floor(random() * bytes.length)));
        return stream.terminate();
      }
      if (roll < 0.25) await wait(random() * 80);
      stream.enqueue(bytes);
      if (roll > 0.85) stream.enqueue(bytes);
    },
  });
}

test.each(SEEDS)('whatever the streams and the user do, the screen ends as storage does (seed %i)', async (seed) => {
  const [user, network] = [seededRandom(seed), seededRandom(seed + 1000)];
  const { control, a, b, open, switchTo, send, rows, stored, activeId, chatRequests } = await openChatScreen();
  fakeStreamingFetch.respond = async (url, request) => {
    const response = await fetch(url, request);
    return new Response(response.body?.pipeThrough(disturb(network)), response);
  };
  const letter = () => (activeId() === a ? 'a' : 'b');
  const sent: string[] = [];

  async function ask(question: string): Promise<boolean> {
    await send(question);
    const isOut = composerText() === '';
    if (isOut) sent.push(question);
    return isOut;
  }

  for (let answer = 0; answer < STEPS + 2; answer++) {
    control.scriptAnswer({ text: `#${answer} ${'word '.repeat(12)}end`, charsPerSecond: 300 });
  }
  await open(a);
  for (let step = 0; step < STEPS; step++) {
    const roll = user();
    const isStreaming = chatStreaming.isStreamingActiveConversation(activeId());
    if (roll < 0.3) switchTo(activeId() === a ? b : a);
    else if (roll < 0.4) fakeAppState.change(fakeAppState.status === 'active' ? 'background' : 'active');
    else if (!isStreaming) await ask(`${letter()}-${step}`);
    else if (roll < 0.65) chatStreaming.stop();
    await wait(user() * 120);

    const questions = rows().filter((text) => /^[ab]/.test(text));
    expect(questions.filter((text) => !text.startsWith(letter()))).toEqual([]);
    expect(questions).toEqual([...new Set(questions)]);
  }

  fakeAppState.change('active');
  for (const id of [a, b]) {
    await open(id);
    await eventually(() => {
      expect(control.readConversation(id)?.metadata).not.toMatchObject({ llm_state: 'processing' });
      expect([rows(), isDialogHeld(id)]).toEqual([stored(id), false]);
    });
  }
  await eventually(() => expect(control.openStreams()).toBe(0));
  expect([...stored(a), ...stored(b)].filter((text) => /^[ab]-/.test(text)).sort()).toEqual([...sent].sort());

  expect([await ask('b-last'), screenState().sendError]).toEqual([true, null]);
  await eventually(() => expect(chatRequests()).toHaveLength(sent.length));
});
