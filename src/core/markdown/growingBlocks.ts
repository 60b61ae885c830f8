/*
 * The last lines of a text that is still being written. The first signs of a block mean something else than the block
 * that they begin: "* **" is a rule before it is a bold item, and a table is prose until its second line is complete.
 */
import type { MarkdownIt, StateBlock, StateCore } from 'markdown-it';

/** Invisible, and keeps the line's height. */
const BLANK = '\u00a0';
/** The next character tells whether these signs are marks or text. */
const BEGUN_MARK = /(?:(?<!`)<[/a-z]*|(?<![*_~`\\\]])[*_~`\\\]]+)$/i;
/** The signs of a block, an item's number, a code block's or a tool's name. */
const BEGUN_LINE = /^(?:[-+*=#|:>\s]+|[>\s]*(?:\d{1,3}[.)]?\s*|`{3}[^`]*))$/;
/** The address that a `[label]` stands for, perhaps with its title. */
const BEGUN_ADDRESS = /^\[[^\]\n]+\]:\s*(?:\S+(?: ".*)?)?$/;

const TABLE_HEAD = /^\|(?: *\|)?(?: +[^ |]|[^ |][^|]*\|[^ |])/;

const cellsOf = (row: string) =>
  row
    .trim()
    .replace(/^\||(?<!\\)\|$/g, '')
    .split(/(?<!\\)\|/);

/** Leaves out the signs at the end. What they begin shows with its first letter, and nothing else before. */
function withoutBegunSigns(text: string): string {
  const lineStart = text.lastIndexOf('\n') + 1;
  const line = text.slice(lineStart).replace(BEGUN_MARK, '').replace(BEGUN_LINE, '');
  // An answer may be just a number.
  return text.slice(0, lineStart) + line || (/^\d+/.exec(text)?.[0] ?? BLANK);
}

/** The text with the whole second line of the table whose head seems to be growing at its end. */
function completeTableHead(text: string): string | undefined {
  const begun = text.trimEnd();
  const head = begun.slice(begun.lastIndexOf('\n') + 1);
  return TABLE_HEAD.test(head) ? `${begun}\n|${'---|'.repeat(cellsOf(head).length)}` : undefined;
}

function finishLastBlock(state: StateCore): void {
  const { md, env, src, tokens } = state;
  const withHead = tokens.at(-1)?.type === 'paragraph_close' ? completeTableHead(src) : undefined;
  if (!withHead) return;
  const withTable: typeof tokens = [];
  md.block.parse(withHead, md, env, withTable);
  if (withTable.at(-1)?.type === 'table_close') state.tokens = withTable;
}

function finishLastLine(state: StateCore): void {
  state.src = withoutBegunSigns(state.src);
  const end = state.src.slice(state.src.trimEnd().length);
  // After a blank line nothing grows until the next block begins.
  state.env.isGrowing = end.indexOf('\n') === end.lastIndexOf('\n');
}

/** Leaves out a line that may become an address. The parser calls this only where a paragraph could begin. */
function skipBegunAddress(state: StateBlock, line: number): boolean {
  const { src, bMarks, tShift, env } = state;
  if (!env.isGrowing || !BEGUN_ADDRESS.test(src.slice(bMarks[line]! + tShift[line]!))) return false;
  state.line = line + 1;
  return true;
}

/** Makes the parser read the last lines of a text whose `env` says `isGrowing` as the blocks that they begin. */
export function completeGrowingBlocks({ block, core }: MarkdownIt): void {
  const whenGrowing = (rule: (state: StateCore) => void) => (state: StateCore) => {
    if (state.env.isGrowing && !state.inlineMode) rule(state);
  };
  block.ruler.before('reference', 'begun_address', skipBegunAddress);
  core.ruler.before('block', 'finish_last_line', whenGrowing(finishLastLine));
  core.ruler.after('block', 'finish_last_block', whenGrowing(finishLastBlock));
}
