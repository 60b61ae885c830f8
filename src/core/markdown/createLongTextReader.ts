/*
 * Reads long paragraphs that grow, without parsing all of them again at each word.
 *
 * A paragraph is cut at a space: what is before it is settled once it holds no mark that later text could close. Behind
 * a space everything reads as it does at the start of a text.
 */
import { keepUnchanged } from './keepUnchanged';
import type { InlineNode } from './types';

export type ReadInline = (text: string, isGrowing: boolean) => InlineNode[];

/** A shorter text is parsed whole. A longer one is recognised by this much of its start. */
export const LONG_TEXT_LENGTH = 2000;
const UNSETTLED_LENGTH = 1000;

const UP_TO_LAST_SPACE = /^[^]*\S (?=\S)/;
/** Code, a link or emphasis may begin here. */
const OPEN_MARK = /`|\[(?![^[\]]*\])|(?<!\w)_|[*~](?!\s)/;

function holdsOpenMark(nodes: readonly InlineNode[]): boolean {
  return nodes.some((node) => {
    if (typeof node === 'string') return OPEN_MARK.test(node);
    return node.kind !== 'code' && holdsOpenMark(node.children);
  });
}

/** The nodes of a text that was cut at a space. Uncut, the words around that space are one node. */
function join(before: InlineNode[], after: InlineNode[]): InlineNode[] {
  const [last, next] = [before.at(-1), after[0]];
  if (typeof last !== 'string' || typeof next !== 'string') return [...before, ...after];
  return [...before.slice(0, -1), last + next, ...after.slice(1)];
}

function createReader(parse: ReadInline): ReadInline {
  let settledText = '';
  let settled: InlineNode[] = [];
  let shown: InlineNode[] = [];
  let nextTry = UNSETTLED_LENGTH;

  function settle(rest: string): void {
    const start = UP_TO_LAST_SPACE.exec(rest)?.[0] ?? '';
    const nodes = parse(start, false);
    if (!start || holdsOpenMark(nodes)) {
      nextTry = 2 * rest.length;
      return;
    }
    settledText += start;
    settled = keepUnchanged(shown, join(settled, nodes));
    nextTry = UNSETTLED_LENGTH;
  }

  return function read(text, isGrowing) {
    if (!text.startsWith(settledText)) {
      settledText = '';
      settled = [];
      nextTry = UNSETTLED_LENGTH;
    }
    if (text.length - settledText.length > nextTry) settle(text.slice(settledText.length));
    shown = keepUnchanged(shown, join(settled, parse(text.slice(settledText.length), isGrowing)));
    return shown;
  };
}

/** Makes a reader for all the long paragraphs of one growing text. It returns what `parse` returns for them. */
export function createLongTextReader(parse: ReadInline): ReadInline {
  const readers = new Map<string, ReadInline>();
  return function read(text, isGrowing) {
    const start = text.slice(0, LONG_TEXT_LENGTH);
    const reader = readers.get(start) ?? createReader(parse);
    readers.set(start, reader);
    return reader(text, isGrowing);
  };
}
