const FENCE = '```';

/** Returns a test to be asked for each line in order: is this a fence line, or a line inside a fenced block? */
function createFenceTracker(): (line: string) => boolean {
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
