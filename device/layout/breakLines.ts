import { type Run, widthOf } from './runs.ts';

/** A piece of a line in one style. */
type Part = { text: string; run: Run; x: number };

export type Line = {
  parts: Part[];
  /** Without the space at its end, which may stick out. */
  width: number;
  /** Where the next part begins. */
  end: number;
  ascent: number;
  descent: number;
};

/** After white space, a hyphen or a slash inside a word, and an East Asian sign. */
const BREAK = /(?<=\n)|(?<=[\s\u200B])(?=\S)|(?<=\p{L}[-–—/])(?=\p{L})|(?<=[\u3000-\u9FFF])/u;
const ROUNDING = 0.01;

type Word = { text: string; run: Run }[];

/** What a line takes or leaves whole. A word may change its style, as in a half-bold one. */
function* wordsOf(runs: readonly Run[]): Generator<Word> {
  let word: Word = [];
  for (const run of runs) {
    for (const [index, text] of run.text.split(BREAK).entries()) {
      if (index > 0) {
        yield word;
        word = [];
      }
      word.push({ text, run });
    }
    if (/\s$/.test(run.text)) {
      yield word;
      word = [];
    }
  }
  if (word.length > 0) yield word;
}

const inkedWidth = (word: Word) =>
  word.reduce((sum, { text, run }, index) => sum + widthOf(index < word.length - 1 ? text : text.trimEnd(), run), 0);

/** The longest beginning that fits, though never nothing. */
function beginningWithin(room: number, text: string, run: Run): string {
  let length = text.length;
  while (length > 1 && widthOf(text.slice(0, length), run) > room) length--;
  return text.slice(0, length);
}

export function breakLines(runs: readonly Run[], width: number, maxLines = Infinity): Line[] {
  const lines: Line[] = [];
  let line: Line;
  const startLine = ({ ascent, descent }: Run) => lines.push((line = { parts: [], width: 0, end: 0, ascent, descent }));
  const add = (text: string, run: Run) => {
    line.parts.push({ text, run, x: line.end });
    if (text.trim()) line.width = line.end + widthOf(text.trimEnd(), run);
    line.end += widthOf(text, run);
    line.ascent = Math.max(line.ascent, run.ascent);
    line.descent = Math.max(line.descent, run.descent);
  };

  if (!runs[0]) return lines;
  startLine(runs[0]);
  for (const word of wordsOf(runs)) {
    const wide = inkedWidth(word);
    if (line!.parts.length > 0 && line!.end + wide > width + ROUNDING) startLine(word[0]!.run);
    for (const { text, run } of word) {
      let rest = text;
      while (wide > width + ROUNDING && rest.length > 1 && line!.end + widthOf(rest, run) > width) {
        const fitting = beginningWithin(width - line!.end, rest, run);
        add(fitting, run);
        rest = rest.slice(fitting.length);
        startLine(run);
      }
      add(rest.replace('\n', ''), run);
      if (rest.endsWith('\n')) startLine(run);
    }
  }
  return lines.length > maxLines ? cutShort(lines, maxLines, width) : lines;
}

/** Ends the last line that is shown with an ellipsis. */
function cutShort(lines: Line[], maxLines: number, width: number): Line[] {
  const last = lines[maxLines - 1]!;
  const end = last.parts.at(-1);
  if (end) {
    const rest = lines[maxLines]!.parts[0]?.text ?? '';
    const room = width - end.x - widthOf('…', end.run);
    end.text = `${beginningWithin(room, end.text + rest, end.run).trimEnd()}…`;
    last.width = end.x + widthOf(end.text, end.run);
  }
  return lines.slice(0, maxLines);
}
