import { describe, expect, test } from 'vitest';
import { buildExportFileText } from './exportFile';
import { type ExportProgress, runDataExport } from './runDataExport';
import { sanitizeExportPayload } from './sanitizeExportPayload';

function scripted(answers: Record<string, unknown>) {
  const asked: string[] = [];
  async function get(path: string) {
    const query = path.replace('/api/storage?type=', '');
    asked.push(query);
    if (!(query in answers)) throw new Error('Storage is busy');
    return answers[query];
  }
  return { get, asked };
}

test('reads each listed document in order and skips those that fail or are empty', async () => {
  const { get, asked } = scripted({
    index: { dialogs: [{ id: 'a&b' }, { id: 7 }, null, { id: 'lost' }, { id: 'c' }], agents: [{ id: 'empty' }] },
    'dialog&id=a%26b': { title: 'A', completion_tokens: 3 },
    'dialog&id=c': { title: 'C' },
    'agent&id=empty': undefined,
  });
  const reports: ExportProgress[] = [];
  const file = await runDataExport(get, (report) => reports.push(report), new Date(0));

  expect(asked).toEqual(['index', 'dialog&id=a%26b', 'dialog&id=lost', 'dialog&id=c', 'agent&id=empty', 'settings']);
  expect(file).toEqual({
    exportVersion: 1,
    exportDate: '1970-01-01T00:00:00.000Z',
    dialogs: [{ title: 'A' }, { title: 'C' }],
    multiDialogs: [],
    agents: [],
    settings: null,
  });
  expect(reports.map(({ phase, current, total }) => `${phase} ${current}/${total}`).join(', ')).toBe(
    'index 0/1, dialogs 1/3, dialogs 2/3, dialogs 3/3, agents 1/1, settings 1/1, complete 1/1',
  );
});

test('writes each message of a chat once, and its other branches whole', async () => {
  const node = (nodeId: string, ...responses: unknown[]) => ({ nodeId, content: `Text of ${nodeId}`, responses });
  const last = node('last');
  const otherAnswer = node('other answer', node('its question', node('its answer')));
  const answer = node('answer', node('other question', node('its answer')), last);
  const { get } = scripted({
    index: { dialogs: [{ id: 'a' }] },
    'dialog&id=a': { title: 'A', messages: [node('question', answer, otherAnswer), answer, last] },
  });
  expect((await runDataExport(get)).dialogs).toEqual([
    {
      title: 'A',
      messages: [
        node('question', otherAnswer),
        node('answer', node('other question', node('its answer'))),
        node('last'),
      ],
    },
  ]);
});

describe('of a chat whose flat form lacks branches', () => {
  type Node = { nodeId: string; text: string; response: Node[] };

  /** Messages that follow each other. */
  function thread(name: string, length = 300): Node {
    const node = (index: number, response: Node[] = []) => ({
      nodeId: `${name}${index}`,
      text: `<${name}${index}>`,
      response,
    });
    let first = node(length);
    for (let index = length - 1; index > 0; index--) first = node(index, [first]);
    return first;
  }

  const shown = thread('shown');
  const question = { ...shown, response: [...shown.response, thread('answer')] };
  const stored = { dialog: [thread('version'), question], activeDialogIndex: 1 };

  /** The flat form of a long chat, in which `responses` holds only a message's direct answers. */
  const messages = [];
  for (let node: Node | undefined = question; node; node = node.response[0]) {
    const responses = node.response.map(({ nodeId, text }) => ({ nodeId, content: text }));
    messages.push({ nodeId: node.nodeId, content: node.text, responses });
  }
  const flat = { 'dialog&id=a': { messages, activeDialogIndex: 1 } };
  const index = { dialogs: [{ id: 'a' }] };

  test('writes every text once', async () => {
    const { get } = scripted({ index, ...flat, 'dialog&id=a&raw=true': stored });
    const texts = buildExportFileText(await runDataExport(get)).match(/<\w+>/g);
    expect([texts?.length, new Set(texts).size]).toEqual([900, 900]);
  });

  test('writes what it has when the others cannot be read', async () => {
    const { get, asked } = scripted({ index, ...flat });
    expect((await runDataExport(get)).dialogs).toMatchObject([{ messages: { length: 300 } }]);
    expect(asked).toContain('dialog&id=a&raw=true');
  });
});

test.each([{}, { index: undefined }])('fails without an index: %j', async (answers) => {
  await expect(runDataExport(scripted(answers).get)).rejects.toBeInstanceOf(Error);
});

test('drops bookkeeping at every depth, and keeps all other keys in their order', () => {
  const text = '{"z":[{"orvaneMetadata":{"a":1},"OrvaneMetadata":2,"__proto__":{"b":null}}],"a":0}';
  const source: unknown = JSON.parse(text);
  expect(JSON.stringify(sanitizeExportPayload(source))).toBe(text.replace('"orvaneMetadata":{"a":1},', ''));
  expect(JSON.stringify(source)).toBe(text);
});

test.each([
  { depth: 1, isIndented: true },
  { depth: 20_000, isIndented: false },
  { depth: 80_000, isIndented: false },
])('writes a chat $depth messages deep, without the tokens in the settings', async ({ depth, isIndented }) => {
  let chat = {};
  for (let level = 0; level < depth; level++) chat = { responses: [chat] };
  const settings = { darkMode: 'dark', authTokens: { access: 'secret' } };
  const { get } = scripted({ index: { dialogs: [{ id: 'a' }] }, 'dialog&id=a': chat, settings });

  const text = buildExportFileText(await runDataExport(get));
  expect(text.includes('\n')).toBe(isIndented);
  expect(JSON.parse(text).settings).toEqual({ darkMode: 'dark' });
  expect(text.split('responses').length - 1).toBe(depth);
});
