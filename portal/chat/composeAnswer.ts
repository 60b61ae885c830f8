/*
 * Builds the text of an answer from the words in the question, without a model. `composeAnswer`
 * lines up optional blocks, each switched on by a word, an attachment or an earlier answer, and
 * joins those that apply. Reasoning and tool use are written into the text itself, from which
 * `storeAnswer.ts` later reads them back. `mentions` is shared with `planAnswer.ts`, which uses it
 * for words that change the timing or the ending.
 */
import type { ModelReference } from '../seed/models.ts';
import type { DialogNode } from '../storage/dialogTree.ts';
import { recordOrEmpty, textOrEmpty } from '../values.ts';
import { codeBlock, fetchBlock, searchBlock } from './toolBlocks.ts';

const MAX_QUOTE_LENGTH = 120;
const LONG_ANSWER_SECTIONS = 12;

/**
 * The tags must stay as they are: the stored reasoning trace is cut out of the text between them.
 */
const REASONING = `<think>
No model stands behind this answer, so there is nothing to work out. A real one would restate the question here, weigh two or three ways to answer it and pick the shortest that is still complete.
</think>`;

/**
 * Three results and two pages, which the chat test expects as the counts of the stored tool
 * activity. Adding an entry changes those numbers.
 */
const TOOL_USE = [
  searchBlock('how server-sent events work', [
    {
      title: 'Server-sent events, explained',
      href: 'https://example.org/server-sent-events',
      snippet: 'One long HTTP answer carries many small events.',
    },
    {
      title: 'Reconnecting without losing text',
      href: 'https://example.com/reconnecting',
      snippet: 'Start each connection with the whole state.',
    },
    { title: 'Streams on phones', href: 'https://example.net/phones', snippet: 'What happens in the background.' },
  ]),
  fetchBlock([
    {
      url: 'https://example.org/server-sent-events',
      title: 'Server-sent events, explained',
      text: 'Each event is a name, a line of data and a blank line.',
      statusCode: 200,
    },
    { url: 'https://example.net/phones', text: 'Not found', statusCode: 404 },
  ]),
].join('\n\n');

const TABLE = `| Step | Who | What happens |
|---|---|---|
| 1 | App | Sends your message |
| 2 | Portal | Stores it and starts the answer |
| 3 | App | Shows each piece as it arrives |`;

const CODE = codeBlock(
  'ts',
  `for await (const event of stream) {
  if (event.type === 'text-delta') text += event.data.text;
}`,
);

const HINTS = `Put one of these words in a message to see more:

- **think** or **tools** for reasoning and a web search
- **table** or **long** for rich text
- **picture** for an image; **song** or **video** once they are on under Tools
- **slow**, **error** or **close early** for a rough ride`;

/**
 * `word` is what the user writes and `tool` is the id that the request must list in
 * `mediaToolIds`.
 */
const MEDIA_TOOLS = [
  { word: 'picture', tool: 'generate_image', label: 'Image generation' },
  { word: 'song', tool: 'generate_music', label: 'Music generation' },
  { word: 'video', tool: 'generate_video', label: 'Video generation' },
];

/**
 * Matches whole words in any case: 'Think, please' mentions 'think', but 'rethink' doesn't. `word`
 * goes into the pattern unescaped, so it must hold no special characters.
 */
export function mentions(question: DialogNode, word: string): boolean {
  return new RegExp(`\\b${word}\\b`, 'i').test(question.text);
}

/** The built-in responder's text. The same question to the same model gets the same answer. */
export function composeAnswer(question: DialogNode, model: ModelReference, mediaToolIds: readonly unknown[]): string {
  const says = (word: string) => mentions(question, word);
  // Counts the answers already stored below the question: none gives 1, nine give 10.
  const attempt = (question.response?.length ?? 0) + 1;
  const fileNames = Array.isArray(question.files)
    ? question.files.map((file) => textOrEmpty(recordOrEmpty(file).filename))
    : [];

  // Like a model, the responder calls only the tools that the request offers.
  const mediaReplies = MEDIA_TOOLS.filter(({ word }) => says(word)).map(({ tool, label }) =>
    mediaToolIds.includes(tool)
      ? `<internal_tool>${JSON.stringify({ tool, prompt: quote(question.text) })}</internal_tool>`
      : `**${label}** is off in this chat. Switch it on under Tools, the wrench below, and ask again.`,
  );

  // The order here is the order in the answer. A condition that doesn't hold leaves `false` in its
  // place, which the filter below removes, so no empty paragraph appears.
  const blocks = [
    says('think') && REASONING,
    says('tools') && TOOL_USE,
    `This is the **local portal** answering in place of ${model.name}. Nothing you write leaves this machine.`,
    question.text.trim() !== '' && `You wrote:\n\n> ${quote(question.text)}`,
    fileNames.length > 0 && `Attached: ${fileNames.join(', ')}.`,
    attempt > 1 && `This is answer number ${attempt} to that message.`,
    says('table') && `## The way of a message\n\n${TABLE}\n\n${CODE}`,
    ...(says('long') ? Array.from({ length: LONG_ANSWER_SECTIONS }, (_, index) => longSection(index + 1)) : []),
    ...(mediaReplies.length > 0 ? mediaReplies : [HINTS]),
  ];
  return blocks.filter((block) => block !== false).join('\n\n');
}

/** One short line that can't open a fence or a reasoning tag in the answer. */
function quote(text: string): string {
  // Each run of whitespace, backticks and angle brackets becomes one space, so "a `b`" followed by
  // a line with "<c>" turns into "a b c". `Array.from` splits by code point, which keeps an
  // emoji's two halves together at the cut.
  const characters = Array.from(text.replace(/[\s`<>]+/g, ' ').trim());
  // 120 characters stay whole, while 121 become the first 120 and an ellipsis.
  return characters.slice(0, MAX_QUOTE_LENGTH).join('') + (characters.length > MAX_QUOTE_LENGTH ? '…' : '');
}

/**
 * The remainder of `number` by 3 picks the ending: section 1 gets the table, 2 the code, 3 the
 * list, and 4 the table again.
 */
function longSection(number: number): string {
  const list = '1. Scroll up while this is written\n2. Open another chat and return\n3. Press *Stop*';
  return `## Section ${number}

A long answer shows whether the text holds still while more of it arrives. Each piece is a few characters, so a word in **bold**, a piece of \`inline code\` or a [link](https://example.org) is often cut in the middle and completed a moment later. What is settled above should not move or flicker.

${[list, TABLE, CODE][number % 3]}`;
}
