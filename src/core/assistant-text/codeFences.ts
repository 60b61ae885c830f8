import { insertLineFeeds } from './lines';
import { matchEnd, matchFrom } from './spans';

export const FENCE = '```';

const NEXT_FENCE_LINE = /(?:^|[\r\n]) {0,3}(`{3,})([^\r\n]*)/g;
const FENCE_LINE_HERE = / {0,3}(`{3,})([^\r\n]*)/y;
const PLAUSIBLE_INFO_STRING = /^[a-z][a-z0-9_+#-]{0,23}$/;

export function repairCodeFences(text: string): { text: string; endsInsideBlock: boolean } {
  if (!text.includes(FENCE)) return { text, endsInsideBlock: false };

  const breaks: number[] = [];
  let openLength = 0;
  let line = matchFrom(NEXT_FENCE_LINE, text, 0);
  while (line) {
    const [, run = '', rest = ''] = line;
    let movedFence: RegExpExecArray | null = null;
    if (openLength === 0) {
      openLength = run.length;
    } else if (run.length >= openLength && !PLAUSIBLE_INFO_STRING.test(rest.trim())) {
      openLength = 0;
      if (rest.trim()) {
        const runEnd = matchEnd(line) - rest.length;
        breaks.push(runEnd);
        // The text that was moved to a new line may itself open a block.
        movedFence = matchFrom(FENCE_LINE_HERE, text, runEnd);
      }
    }
    line = movedFence ?? matchFrom(NEXT_FENCE_LINE, text, matchEnd(line));
  }
  return { text: insertLineFeeds(text, breaks), endsInsideBlock: openLength > 0 };
}

/** Moves prose that is glued to a closing code fence onto the next line. */
export function normalizeCodeFenceNewlines(text: string): string {
  return repairCodeFences(text).text;
}

/** Returns a test to be asked for each line in order: is this a fence line, or a line inside a fenced block? */
export function createFenceTracker(): (line: string) => boolean {
  let openLength = 0;
  return (line) => {
    const runLength = /^\s*(`{3,})/.exec(line)?.[1]?.length ?? 0;
    if (openLength === 0) {
      openLength = runLength;
      return runLength > 0;
    }
    if (runLength >= openLength) openLength = 0;
    return true;
  };
}

export function endsInsideFence(text: string): boolean {
  const isFenced = createFenceTracker();
  for (const line of text.split('\n')) isFenced(line);
  return isFenced('');
}

/** Shortens each run of three or more line feeds to two. Code keeps its blank lines, since people copy it. */
export function collapseBlankLines(text: string): string {
  if (!text.includes('\n\n\n')) return text;

  const isFenced = createFenceTracker();
  const lines = text.split('\n');
  // An empty first or last entry is the text's edge, not a line between two line feeds.
  const isBlank = (index: number) => lines[index] === '' && index > 0 && index < lines.length - 1;
  return lines.filter((line, index) => isFenced(line) || !isBlank(index) || !isBlank(index - 1)).join('\n');
}

export function transformOutsideFencedCodeBlocks(text: string, transform: (outside: string) => string): string {
  if (!text.includes(FENCE)) return transform(text);

  const isFenced = createFenceTracker();
  const pieces: string[] = [];
  let outside: string[] = [];
  const endStretch = () => {
    if (outside.length === 0) return;
    pieces.push(transform(outside.join('\n')));
    outside = [];
  };
  for (const line of text.split('\n')) {
    if (isFenced(line)) {
      endStretch();
      pieces.push(line);
    } else {
      outside.push(line);
    }
  }
  endStretch();
  return pieces.join('\n');
}

export function stripLeadingBracketArtifacts(text: string): string {
  return text.replace(/(^|\n)\]\s*/g, '$1');
}

export function stripLeadingBracketArtifactsOutsideFences(text: string): string {
  return transformOutsideFencedCodeBlocks(text, stripLeadingBracketArtifacts);
}
