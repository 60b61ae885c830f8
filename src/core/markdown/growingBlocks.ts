/*
 * The last lines of a text that is still being written. The first signs of a block mean something else than the block
 * that they begin: one "-" under a paragraph makes it a heading, and a table is prose until its second line is complete.
 */
import type { MarkdownIt, StateCore } from 'markdown-it';

/** Invisible, but the signs before it no longer stand alone on their line. */
const BLANK = '\u00a0';
const BEGUN_ITEM = /(?:^|\n)[ \t>]*(?:[-+]|1[.)])[ \t]*$/;
const BEGUN_NUMBER = /(?:^|\n)[ \t]*\d+\. [^\n]+\n{1,2}[ \t]*\d{1,3}$/;
const BEGUN_MARKS = /(?:^|\n)[ \t>]*(?:\*{3}|--|={1,2})[ \t]*$|(?:^|\n[ \t]*\n)\*$/;
const BEGUN_FENCE_END = /(?:^|\n) {0,3}(?:`{1,2}|~{1,2})$/;

const TABLE_HEAD = /^\|(?: +[^ |]|[^ |][^|]*\|[^ |])/;
const DASHES = /^\s*:?-+:?\s*$/;

const cellsOf = (row: string) =>
  row
    .trim()
    .replace(/^\||(?<!\\)\|$/g, '')
    .split(/(?<!\\)\|/);

function completeSigns(text: string): string {
  if (BEGUN_ITEM.test(text)) return `${text} ${BLANK}`;
  if (BEGUN_NUMBER.test(text)) return `${text}. ${BLANK}`;
  return BEGUN_MARKS.test(text) ? text + BLANK : text;
}

/** The text with the whole second line of the table whose head seems to be growing at its end. */
function completeTableHead(text: string): string | undefined {
  const lines = text.trimEnd().split('\n');
  const begun = lines.length > 1 && /^[|:\s-]+$/.test(lines.at(-1)!) ? cellsOf(lines.pop()!) : [];
  const head = lines.at(-1)!;
  if (!TABLE_HEAD.test(head)) return undefined;
  const dashes = cellsOf(head).map((_, column) => (DASHES.test(begun[column] ?? '') ? begun[column] : '---'));
  return `${lines.join('\n')}\n|${dashes.join('|')}|`;
}

function finishLastBlock(state: StateCore): void {
  const { md, env, src, tokens } = state;
  const last = tokens.findLast(({ nesting }) => nesting >= 0);
  if (last?.type === 'fence') last.content = last.content.replace(BEGUN_FENCE_END, '');
  const withHead = tokens.at(-1)?.type === 'paragraph_close' ? completeTableHead(src) : undefined;
  if (!withHead) return;
  const withTable: typeof tokens = [];
  md.block.parse(withHead, md, env, withTable);
  if (withTable.at(-1)?.type === 'table_close') state.tokens = withTable;
}

function finishLastLine(state: StateCore): void {
  const end = state.src.slice(state.src.trimEnd().length);
  // After a blank line nothing grows until the next block begins.
  state.env.isGrowing = end.indexOf('\n') === end.lastIndexOf('\n');
  if (state.env.isGrowing) state.src = completeSigns(state.src);
}

/** Makes the parser read the last lines of a text whose `env` says `isGrowing` as the blocks that they begin. */
export function completeGrowingBlocks({ core }: MarkdownIt): void {
  const whenGrowing = (rule: (state: StateCore) => void) => (state: StateCore) => {
    if (state.env.isGrowing && !state.inlineMode) rule(state);
  };
  core.ruler.before('block', 'finish_last_line', whenGrowing(finishLastLine));
  core.ruler.after('block', 'finish_last_block', whenGrowing(finishLastBlock));
}
