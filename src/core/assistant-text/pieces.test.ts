import fc from 'fast-check';
import { expect, it } from 'vitest';
import { growingAnswer, searchBody, toolBlock } from './answers.fixtures';
import { createPieceReader, readPieces } from './pieces';

it('reads every version of a growing answer as if it were the first, and nothing gets lost', () => {
  fc.assert(
    fc.property(growingAnswer, fc.boolean(), (versions, isFinished) => {
      const read = createPieceReader();
      versions.forEach((text, index) => {
        const isGrowing = !isFinished || index < versions.length - 1;
        const pieces = read(text, isGrowing);
        expect(pieces).toStrictEqual(readPieces(text, isGrowing));
        expect(pieces.map(({ raw }) => raw).join('')).toBe(text);
      });
    }),
    { numRuns: 300 },
  );
});

it('reads each finished piece of a growing answer only once', () => {
  const answer = `${toolBlock(searchBody(2))}\n${'Some words.\n\n'.repeat(200)}\`\`\`js\nlet code;\n\`\`\`\n`.repeat(9);
  const read = createPieceReader();
  for (let length = 0; length < answer.length; length += 70) {
    const earlier = read(answer.slice(0, length), true);
    const later = read(answer.slice(0, length + 70), true);
    expect(earlier.slice(0, -2).every((piece, index) => piece === later[index])).toBe(true);
    expect(later.at(-1)?.raw.length).toBeLessThan(1200);
  }
});
