import { expect, test } from 'vitest';
import { splitContentWithMediaMarkers } from '@/core/assistant-text/showPieces';
import { processMediaToolCalls } from './processMediaToolCalls';

const tag = (body: unknown) => `<internal_tool>${JSON.stringify(body)}</internal_tool>`;
/** The executor answers with the call's own `result`, and fails without one. */
const image = (result?: object) => tag({ tool: 'generate_image', result });
const MUSIC = tag({ tool: 'generate_music' });
const OTHER = tag({ tool: 'web_search' });
const QUOTED = `\`${image({ runId: '2' })}\``;
const FAILED = 'Media tool error: Unable to start image generation. Please retry.';

function run(content: string, alreadyExecutedKeys?: string[], startedKeys?: string[]) {
  return processMediaToolCalls({
    startedKeys,
    conversationId: 'c',
    messageIdentifier: 'n',
    content,
    enabledToolIds: ['Generate_Image'],
    alreadyExecutedKeys,
    executor: async (_, { result }) => result ?? Promise.reject(new Error('Refused')),
  });
}

test.each([
  [
    'two calls',
    `A ${image({ runId: '1' })} B${image({ runId: ' 2 ' })}`,
    'A  B\n\n[MEDIA:image:1]\n\n[MEDIA:image:2]',
    2,
  ],
  ['a call that the answer quotes', `${QUOTED} ${image({ runId: '1' })}`, `${QUOTED}\n\n[MEDIA:image:1]`, 1],
  ['a call in a block of code', `\`\`\`\n${image({ runId: '1' })}\n\`\`\`\nA`, 'A\n\n[MEDIA:image:1]', 1],
  ['a call in a line of code', `\`\`\`${image({ runId: '1' })}\`\`\``, '[MEDIA:image:1]', 1],
  ['a call in another tag', `A <tool_call>${image({ runId: '1' })}</tool_call>`, 'A\n\n[MEDIA:image:1]', 1],
  ['another tool beside a call', OTHER + image({ runId: '1' }), '[MEDIA:image:1]', 1],
  ['a name in capitals', tag({ name: ' GENERATE_IMAGE', result: { runId: '1' } }), '[MEDIA:image:1]', 1],
  ['a run id that looks like a pattern', image({ runId: '$&', mediaType: 'Video' }), '[MEDIA:video:$&]', 1],
  ['a disabled tool twice', MUSIC + MUSIC, 'Media tool result: generate_music is disabled for this conversation.', 2],
  ['two failures', image() + image(), `${FAILED}\n\n${FAILED}`, 2],
  ['a blank run id', image({ runId: ' ' }), 'Media tool error: image generation did not return a run id.', 1],
])('%s', async (_, content, edited, keyCount) => {
  expect(await run(content)).toMatchObject({ content: edited, executedToolKeys: { length: keyCount }, changed: true });
});

test.each([
  OTHER,
  tag([{ tool: 'generate_image' }]),
  `${image({ runId: '1' })}<internal_to`,
  `\`\`\`json\n${image({ runId: '1' })}\n<internal_tool>{`,
  `<think>${image()}</think>Yes`,
  `\`\`\`tool\ntool_name: webget\noutput: ${image()}\n\`\`\`\nYes`,
])('%s is left alone', async (content) => {
  expect(await run(content)).toEqual({ content, executedToolKeys: [], changed: false });
});

test('a call that was done before only loses its tag; keys go by the place in the original text', async () => {
  const first = `Hi ${image({ runId: '1' })}`;
  expect(await run(first + image({ runId: '2' }), ['c:n:3:media:generate_image'])).toEqual({
    content: 'Hi\n\n[MEDIA:image:2]',
    executedToolKeys: [`c:n:${first.length}:media:generate_image`],
    changed: true,
  });
});

test('an answer starts ten calls, those of an earlier pass included, and says once that there are no more', async () => {
  const content = MUSIC + Array.from({ length: 12 }, (_, index) => image({ runId: `${index}` })).join('');
  const keyAt = (position: number) => `c:n:${position}:media:generate_image`;
  const lastCall = content.lastIndexOf('<internal_tool>');
  const markers = (ids: number[]) => ids.map((id) => `[MEDIA:image:${id}]`);
  const disabled = 'Media tool result: generate_music is disabled for this conversation.';
  const limit = 'Media tool result: An answer makes 10 pictures, tracks or videos at most.';

  const ten = markers([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  expect(await run(content)).toMatchObject({
    content: [disabled, ...ten, limit].join('\n\n'),
    executedToolKeys: { length: 13 },
  });
  const resumed = await run(content, [keyAt(MUSIC.length)], [keyAt(lastCall)]);
  expect(resumed.content.split('\n\n')).toEqual([
    disabled,
    ...markers([1, 2, 3, 4, 5, 6, 7, 8]),
    limit,
    ...markers([11]),
  ]);
});

test('a megabyte of unclosed markers is split at once, and of closed ones only the first become cards', () => {
  expect(splitContentWithMediaMarkers('[MEDIA:image:1]'.repeat(80_000))).toHaveLength(101);
  const text = '[MEDIA:image:'.repeat(80_000);
  const started = performance.now();
  expect(splitContentWithMediaMarkers(text)).toHaveLength(1);
  expect(performance.now() - started).toBeLessThan(2000);
});
