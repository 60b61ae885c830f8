import { expect, it } from 'vitest';
import { FETCH_BODY, searchBody, toolBlock } from '@/core/assistant-text/answers.fixtures';
import { prepareAssistantMessageForDisplay as prepare } from './prepareAssistantMessageForDisplay';

it('sums up web searches before page fetches and takes their blocks out', () => {
  const text = `A\n\n${toolBlock(FETCH_BODY)}\n${toolBlock(searchBody(5))}\nB\n${toolBlock(searchBody(3))}`;
  expect(prepare(text)).toStrictEqual({
    displayMarkdown: 'A\n\nB',
    summarySegments: [
      {
        kind: 'websearch',
        labelKey: 'searchedWebCount',
        count: 8,
        websearchYamls: [`${searchBody(5)}\n`, `${searchBody(3)}\n`],
      },
      { kind: 'webget', labelKey: 'fetchedPages', count: 1, showErrorDot: false, webgetYaml: FETCH_BODY },
    ],
  });
});

it('labels an unreadable search without a count and marks a single failed fetch', () => {
  const text = toolBlock('tool_name: websearch\na: [') + toolBlock('tool_name: webget\nurl: u\noutput: { error: No }');
  const [search, fetch] = prepare(text).summarySegments;
  expect(search).toEqual({ kind: 'websearch', labelKey: 'searchedWeb', websearchYamls: [expect.any(String)] });
  expect(fetch).toMatchObject({ showErrorDot: true });
});

it.each([
  ['A\n\n\n```py\na\n\n\nb\n```\n\n\n\nB', 'A\n\n```py\na\n\n\nb\n```\n\nB'],
  ['- A\n  ```py\n  a\n\n\n  b', '- A\n  ```py\n  a\n\n\n  b'],
  [`A\n\n${toolBlock(FETCH_BODY)}\n\`\`\`\na\n\n\nb\n\`\`\``, 'A\n\n```\na\n\n\nb\n```'],
])('collapses blank lines in the prose of %j and keeps those in its code', (text, shown) => {
  expect(prepare(text).displayMarkdown).toBe(shown);
});

it('takes an absent text as empty', () => {
  expect(prepare(undefined)).toStrictEqual({ displayMarkdown: '', summarySegments: [] });
});

it.each([
  ['<internal_tool>{"tool":"x"}</internal_tool><internal_tool>{"tool": "Generate_3D"}</internal_tool>', 'generate_3d'],
  ['<internal_tool>{"tool_name":"generate_music"}</internal_tool> [MEDIA:other:1]', 'generate_music'],
  ['<internal_tool>{"tool":"generate_music"}</internal_tool> [media:music:1]', undefined],
  ['<internal_tool>{"tool":"generate_music"}', undefined],
])('finds the pending media tool of %s', (text, name) => expect(prepare(text).pendingMediaToolName).toBe(name));
