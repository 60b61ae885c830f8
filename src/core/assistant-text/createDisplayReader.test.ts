import fc from 'fast-check';
import { expect, it } from 'vitest';

import { growingAnswer, searchBody, toolBlock } from './answers.fixtures';
import { createDisplayReader } from './createDisplayReader';
import { prepareAssistantMessageForDisplay } from './prepareAssistantMessageForDisplay';
import { createSettler, settledToolBodies } from './settling';

it('gives what the one-shot function gives for every version of an answer', () => {
  fc.assert(
    fc.property(growingAnswer, fc.boolean(), (versions, isStreaming) => {
      const read = createDisplayReader();
      for (const text of versions) {
        const { summarySegments: _unread, ...expected } = prepareAssistantMessageForDisplay(text, { isStreaming });
        expect(read(text, { isStreaming })).toStrictEqual(expected);
      }
    }),
    { numRuns: 300 },
  );
});

it('settles each stretch of a sound answer once and keeps the tail short', () => {
  const section = `Some words.\n\n${toolBlock(searchBody(2))}\n\`\`\`js\nlet code;\n\`\`\`\n\n`;
  const answer = section.repeat(50);
  const chunks: string[] = [];
  const split = createSettler(
    () => null,
    (_settled, chunk) => chunks.push(chunk) > 0 && settledToolBodies(chunk) !== undefined,
  );
  for (let length = 0; length < answer.length; length += 7) {
    expect(split(answer.slice(0, length)).tail.length).toBeLessThan(2 * section.length);
  }
  const { tail } = split(answer);
  expect(chunks.join('') + tail).toBe(answer);
});
