import { createParser } from 'eventsource-parser';
import { createSSEParser } from '@/core/streaming/sse/createSSEParser';
import { splitIntoChunks } from '@/library/streaming/sse/splitIntoChunks';
import { compare } from './support/measure';
import { heading, reportComparison } from './support/report';
import { seededRandom } from './support/seededRandom';

const MB = 1_000_000;
const MAX_RATIO = 1.1;
/** Here the peer is faster, by less than a millisecond for each megabyte. */
const MAX_RATIO_IN_LARGE_PIECES = 1.5;
const ROUNDS = 21;

/** A long answer as the portal streams it: small deltas, now and then a keep-alive. */
function answerInDeltas(length: number): string {
  const random = seededRandom(1);
  let stream = '';
  for (let streamRevision = 1; stream.length < length; streamRevision += 1) {
    const text = 'lorem ipsum dolor sit amet, '.repeat(2).slice(0, 4 + random() * 40);
    stream += `event: text-delta\ndata: ${JSON.stringify({ text, streamRevision })}\n\n`;
    if (random() < 0.01) stream += ': keep-alive\n\n';
  }
  return stream;
}

const oneHugeSnapshot = (length: number) =>
  `event: snapshot\ndata: ${JSON.stringify({ currentText: 'x'.repeat(length) })}\n\n`;

function race(situation: string, stream: string, pieceSize: number, maxRatio = MAX_RATIO): void {
  const pieces = splitIntoChunks(stream, pieceSize);
  const last = { ours: undefined as unknown, peer: undefined as unknown };
  const feed = (parser: { feed: (text: string) => void }) => pieces.forEach((piece) => parser.feed(piece));
  const result = compare(
    () => feed(createSSEParser({ onEvent: ({ data }) => void (last.ours = data) })),
    () => feed(createParser({ onEvent: ({ data }) => void (last.peer = JSON.parse(data)) })),
    ROUNDS,
  );
  if (JSON.stringify(last.ours) !== JSON.stringify(last.peer)) throw new Error(`The parsers disagree: ${situation}`);
  reportComparison(situation, result, maxRatio);
}

heading('Event-stream parser, beside eventsource-parser with JSON.parse');
for (const size of [1, 5]) {
  const stream = answerInDeltas(size * MB);
  race(`${size} MB of deltas, fast network (64 KB pieces)`, stream, 65_536, MAX_RATIO_IN_LARGE_PIECES);
  race(`${size} MB of deltas, trickling (7 bytes)`, stream, 7);
}
race('one snapshot of 2 MB, trickling (7 bytes)', oneHugeSnapshot(2 * MB), 7);
