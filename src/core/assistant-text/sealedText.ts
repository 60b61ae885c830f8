/*
 * Markup in an answer counts only where the model itself speaks. The same signs also stand in what a tool has read, in
 * reasoning and in code. There a web page's "<think>" would hide the answer, and its "```" would put the page's words in
 * the answer's place. So whoever looks for markup starts with the sealed text, in which other characters stand for the
 * signs of those stretches, one for one. What comes out of it is shown after `unseal`.
 */
import { FENCE } from './codeFences';
import { holdsMarkup, sealMarkup, sealMarkupAndFences } from './seals';
import { createSettler } from './settling';
import { matchEnd, matchFrom } from './spans';
import { TOOL_BLOCK_OPENER } from './toolBlocks';

export type SealedText = string & { readonly isSealed: true };

/**
 * An output's own lines are indented, so the next line that begins with a fence ends it, whatever is glued to that, or one
 * that begins with a tag. The last group is an "output:" section that leaked out behind the block.
 */
const TOOL_OUTPUT =
  /((?:^([ \t]*))?```tool\n)([^]*?)(?:((?<=\n)\2?```)(\s*output:\s*\n(?:[ \t].*\n?)*)?|(?<=\n)(?=<)|(?![^]))/gm;
/** Ends the output of a finished answer that has no such line. */
const FENCE_BEHIND_VALUE = /(?<=^[ \t-]*\w+: (?!["'|>])[^`\n]*)```/m;

function sealToolOutputs(text: string, isGrowing: boolean): string {
  // The long pattern takes far longer to find nothing.
  if (!text.includes(TOOL_BLOCK_OPENER)) return text;
  return text.replace(TOOL_OUTPUT, (_, opener: string, _indentation, output: string, fence = '', leaked = '') => {
    const glued = fence || isGrowing ? -1 : output.search(FENCE_BEHIND_VALUE);
    const end = glued === -1 ? output.length : glued;
    return opener + sealMarkupAndFences(output.slice(0, end)) + output.slice(end) + fence + sealMarkupAndFences(leaked);
  });
}

const OPENERS = [
  /<(?:think|thought|redacted_thinking)(?:\s[^<>]*)?>|<\|channel\|>analysis<\|message\|>/,
  /```tool\n/,
  // A block of code begins its line, perhaps in a quote or a list.
  /(?<!`)(`{3,})(?<=^(?:[ \t>]|(?:[-*+]|\d+[.)])[ \t])*`+)[^`\n]*\n/,
  /(?<!`)`+/,
];
const THOUGHT_OR_CODE = new RegExp(OPENERS.map(({ source }) => source).join('|'), 'gim');

/** A tag in backticks is one that the model thinks about. */
const THOUGHT_END = /(?<!\s`(?=<\/\w+>`))<\/(?:think|thought|redacted_thinking)\s*>|<\|start\|>assistant/gi;
/** The next tool also ends a block that was left open. */
const BLOCK_END = /^[ \t>]*(?:```+(?!tool\n)|(?=```tool\n))/gm;
const OUTER_BLOCK_END = /^[ \t>]*`{4,}/gm;
const RUN_OR_LINE_END = /`+|\n/g;

function findEnd(text: string, opener: RegExpExecArray): RegExpExecArray | null {
  const [sign, fence] = opener;
  const start = matchEnd(opener);
  if (sign.startsWith('<')) return matchFrom(THOUGHT_END, text, start);
  if (sign === TOOL_BLOCK_OPENER) return matchFrom(/```/g, text, start);
  if (fence) return matchFrom(fence === FENCE ? BLOCK_END : OUTER_BLOCK_END, text, start);
  let run = matchFrom(RUN_OR_LINE_END, text, start);
  while (run && run[0] !== sign && run[0] !== '\n') run = RUN_OR_LINE_END.exec(text);
  return run;
}

/** While an answer grows, what has begun counts up to the text's end. */
export function sealAnswer(answer: string, isGrowing = false): SealedText {
  if (!holdsMarkup(answer)) return answer as SealedText;
  const text = sealToolOutputs(answer, isGrowing);
  let sealed = '';
  let position = 0;
  for (let opener = matchFrom(THOUGHT_OR_CODE, text, 0); opener; opener = matchFrom(THOUGHT_OR_CODE, text, position)) {
    const start = matchEnd(opener);
    const end = findEnd(text, opener);
    const inside = text.slice(start, end?.index);
    sealed += text.slice(position, start);
    position = end ? matchEnd(end) : text.length;

    const isThought = opener[0].startsWith('<');
    // Code that a finished answer leaves open is damage, and what stands behind it has to work.
    const isCode = end ? end[0] !== '\n' : isGrowing;
    // Weak models put a media call into a block of code, and write nothing behind it.
    const isCall = /^\s*<internal/.test(inside) && !text.slice(position).trim();
    // A tool's name makes an output of a YAML block, too, and that ends at any fence.
    const seal = /```(?:ya?ml|tools)\n/.test(opener[0]) ? sealMarkupAndFences : sealMarkup;
    sealed += (isThought || (isCode && !isCall) ? seal(inside) : inside) + (end?.[0] ?? '');
  }
  return (sealed + text.slice(position)) as SealedText;
}

/** Whatever goes on behind a text seals this line. */
const PROBE = '\n  <|';

/** Makes a `sealAnswer` for the versions of one answer, which reads only what is new when the text has grown. */
export function createSealer(): typeof sealAnswer {
  const split = createSettler(
    () => ({ text: '', isPlain: true }),
    (settled, chunk) => {
      const sealed = sealAnswer(chunk + PROBE, true);
      if (!sealed.endsWith(PROBE) || chunk.includes('<internal')) return false;
      settled.isPlain &&= sealed === chunk + PROBE;
      settled.text += sealed.slice(0, -PROBE.length);
      return true;
    },
  );

  return (answer, isGrowing) => {
    const { settled, tail } = split(answer);
    const sealed = sealAnswer(tail, isGrowing);
    // Most answers hold nothing to seal. A joined text would cost whoever reads it next.
    return settled.isPlain && sealed === tail ? (answer as SealedText) : ((settled.text + sealed) as SealedText);
  };
}
