/*
 * Markup in an answer counts only where the model itself speaks. The same signs also stand in what a tool has read, in
 * reasoning and in code. There a web page's "<think>" would hide the answer, and its "```" would put the page's words in
 * the answer's place. So whoever looks for markup starts with the sealed text, in which other characters stand for the
 * signs of those stretches, one for one. What comes out of it is shown after `unseal`.
 */
import { FENCE } from './codeFences';
import { mayHoldMarkup, sealMarkup, sealMarkupAndFences } from './seals';
import { matchEnd, matchFrom } from './spans';
import { TOOL_BLOCK_OPENER } from './toolBlocks';

export type SealedText = string & { readonly isSealed: true };

/** The line that ends a tool's output, whatever is glued to it: an output's own lines are indented. */
const OUTPUT_END = /\n(?=```|<)/g;
/**
 * Ends the output of a finished answer that has no such line. It begins with the fence, or a phone's engine would look back
 * from every character and take minutes for a long line.
 */
const FENCE_BEHIND_VALUE = /```(?<=^[ \t-]*\w+: (?!["'|>])[^`\n]*```)/m;
/** More of the output, which a model may leak behind the block. */
const LEAKED_OUTPUT = /(```\s*output:\s*\n)((?:[ \t].*\n?)+)/y;

function endOfOutput(text: string, opener: number, isGrowing: boolean): number {
  const start = opener + TOOL_BLOCK_OPENER.length;
  const before = text.slice(text.lastIndexOf('\n', opener) + 1, opener);
  const endLine = before && !before.trim() ? new RegExp(`\\n(?=(?:${before})?\`\`\`|<)`, 'g') : OUTPUT_END;
  const end = matchFrom(endLine, text, start - 1);
  if (end) return matchEnd(end);
  const glued = isGrowing ? -1 : text.slice(start).search(FENCE_BEHIND_VALUE);
  return glued === -1 ? text.length : start + glued;
}

function sealToolOutputs(text: string, isGrowing: boolean): string {
  let sealed = '';
  let position = 0;
  let opener = text.indexOf(TOOL_BLOCK_OPENER);
  while (opener !== -1) {
    const start = opener + TOOL_BLOCK_OPENER.length;
    const end = endOfOutput(text, opener, isGrowing);
    const [leaked = '', header = '', lines = ''] = matchFrom(LEAKED_OUTPUT, text, end) ?? [];
    sealed += text.slice(position, start) + sealMarkupAndFences(text.slice(start, end));
    sealed += header + sealMarkupAndFences(lines);
    position = end + leaked.length;
    opener = text.indexOf(TOOL_BLOCK_OPENER, position);
  }
  return sealed + text.slice(position);
}

/** A thought's tag, or backticks. */
const OPENER = /<(?:(?:think|thought|redacted_thinking)(?:\s[^<>]*)?>|\|channel\|>analysis<\|message\|>)|`+/gi;
/** A tag in backticks is one that the model thinks about. */
const THOUGHT_END = /(?<!\s`(?=<\/\w+>`))<\/(?:think|thought|redacted_thinking)\s*>|<\|start\|>assistant/gi;
/** What follows the fence of a block of code. That begins its line, perhaps in a quote or a list. */
const BLOCK_START = /(?<=^(?:[ \t>]|(?:[-*+]|\d+[.)])[ \t])*`+)[^`\n]*\n/my;
/** The next tool also ends a block that was left open. */
const BLOCK_END = /^[ \t>]*(?:(?=```tool\n)|```)/gm;
const OUTER_BLOCK_END = /^[ \t>]*`{4,}/gm;
const RUN_OR_LINE_END = /`+|\n/g;

function findEnd(text: string, opener: RegExpExecArray): RegExpExecArray | null {
  const [sign] = opener;
  const start = matchEnd(opener);
  if (sign.startsWith('<')) return matchFrom(THOUGHT_END, text, start);
  if (text.startsWith(TOOL_BLOCK_OPENER, start - FENCE.length)) return matchFrom(/```/g, text, start);
  if (sign.startsWith(FENCE) && matchFrom(BLOCK_START, text, start)) {
    return matchFrom(sign === FENCE ? BLOCK_END : OUTER_BLOCK_END, text, start);
  }
  let run = matchFrom(RUN_OR_LINE_END, text, start);
  while (run && run[0] !== sign && run[0] !== '\n') run = RUN_OR_LINE_END.exec(text);
  return run;
}

/** While an answer grows, what has begun counts up to the text's end. */
export function sealAnswer(answer: string, isGrowing = false): SealedText {
  if (!mayHoldMarkup(answer)) return answer as SealedText;
  const text = sealToolOutputs(answer, isGrowing);
  let sealed = '';
  let position = 0;
  for (let opener = matchFrom(OPENER, text, 0); opener; opener = matchFrom(OPENER, text, position)) {
    const start = matchEnd(opener);
    const end = findEnd(text, opener);
    const inside = text.slice(start, end?.index);
    sealed += text.slice(position, start);
    position = end ? matchEnd(end) : text.length;

    const isThought = opener[0].startsWith('<');
    // Code that a finished answer leaves open is damage, and what stands behind it has to work.
    const isCode = end ? end[0] !== '\n' : isGrowing;
    // Weak models put a media call into a block of code, and write nothing behind it.
    const isCall = opener[0].startsWith(FENCE) && /^\w*\s*<internal/.test(inside) && !text.slice(position).trim();
    // A YAML block that names a tool is read as its output, which any fence would end.
    const seal = /^(?:ya?ml|tools)\n/.test(inside) ? sealMarkupAndFences : sealMarkup;
    sealed += (isThought || (isCode && !isCall) ? seal(inside) : inside) + (end?.[0] ?? '');
  }
  return (sealed + text.slice(position)) as SealedText;
}
