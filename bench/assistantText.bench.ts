import { HOSTILE_UNITS, repeatToLength } from '@/core/assistant-text/hostileAnswers.fixtures';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';
import { createAnswerReader } from '@/core/message-list/createAnswerReader';
import { buildAssistantActivityModel } from '@/core/tool-activity/buildAssistantActivityModel';
import { measure } from './support/measure';
import { formatMs, heading, reportLine, reportTime } from './support/report';

const SIZES = [10_000, 100_000, 1_000_000];
const UPDATES = 200;
/** Ten times the text may take this many times as long: linear growth, with room for caches and the collector. */
const MAX_GROWTH = 20;

const PROSE = 'The **quick** survey lists `three` options, and [one source](https://a.example) backs each of them. ';

function plainSection(n: number): string {
  return `## Section ${n}\n\n${PROSE.repeat(4)}\n\n- first\n- second\n\n\`\`\`ts\nconst value = list[${n}];\n\`\`\`\n\n`;
}

function toolSection(n: number): string {
  const results = [1, 2, 3, 4, 5].map(
    (rank) => `    - title: Result ${rank}\n      href: https://a.example/${n}/${rank}\n      snippet: ${PROSE}\n`,
  );
  const search = `tool_name: websearch\nsearch_term: topic ${n}\noutput:\n  results:\n${results.join('')}`;
  const fetch = `tool_name: webget\nurl: https://a.example/${n}\noutput:\n  text: ${PROSE.repeat(3)}\n`;
  return `Looking it up.\n\n\`\`\`tool\n${search}\`\`\`\n\n\`\`\`tool\n${fetch}\`\`\`\n\n`;
}

function answerOf(section: (n: number) => string, length: number): string {
  let text = '';
  for (let n = 0; text.length < length; n += 1) text += section(n);
  return text;
}

/** Makes what a message view asks for each version of a streaming answer. */
function createReader(): (content: string) => void {
  const readAnswer = createAnswerReader();
  return (content) => {
    const { pieces } = readAnswer(content, { role: 'assistant', isStreaming: true });
    buildAssistantActivityModel({ pieces, isStreaming: true });
  };
}

const readOnce = (content: string) => createReader()(content);

function timesBySize(answer: (length: number) => string, work: (text: string) => unknown, rounds?: number): number[] {
  return SIZES.map(answer).map((text) => measure(() => work(text), rounds));
}

function reportGrowth(situation: string, times: number[]): void {
  const [, medium = 0, large = 0] = times;
  const growth = large / medium;
  reportLine(situation, times.map(formatMs).join(' / '), {
    text: `last step ×${growth.toFixed(1)}, at most ×${MAX_GROWTH}`,
    met: growth <= MAX_GROWTH,
  });
}

const ANSWERS = [
  { name: 'plain', section: plainSection, limitMs: 8 },
  { name: 'full of tool blocks', section: toolSection, limitMs: 40 },
];

heading('Assistant text: display and activity card, 10 KB / 100 KB / 1 MB');
for (const { name, section, limitMs } of ANSWERS) {
  const times = timesBySize((length) => answerOf(section, length), readOnce);
  reportGrowth(name, times);
  reportTime(`${name}, 100 KB`, times[1] ?? Number.NaN, limitMs);
}

for (const [name, work] of [
  ['hostile', readOnce],
  ['plain copy of hostile', stripMarkdownForPlainCopy],
] as const) {
  const runs = HOSTILE_UNITS.map((unit) => timesBySize((length) => `A\n${repeatToLength(unit, length)}z`, work, 3));
  const slowest = SIZES.map((_, size) => Math.max(...runs.map((times) => times[size] ?? 0)));
  reportGrowth(`${name}, the slowest of ${runs.length} kinds`, slowest);
}

heading(`Assistant text: one update while an answer grows to 100 KB in ${UPDATES} steps`);
for (const { name, section } of ANSWERS) {
  const answer = answerOf(section, 100_000);
  const versions = Array.from({ length: UPDATES }, (_, n) => answer.slice(0, (answer.length * (n + 1)) / UPDATES));
  const withReaders = measure(() => versions.forEach(createReader()), 3) / UPDATES;
  const fromScratch = measure(() => versions.forEach(readOnce), 1) / UPDATES;
  reportLine(name, `readers ${formatMs(withReaders)}, from scratch ${formatMs(fromScratch)}`);
}
