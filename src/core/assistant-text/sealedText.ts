/*
 * Markup in an answer counts only where the model itself speaks. The same signs also stand in what a tool has read, in
 * reasoning and in code. There a web page's "<think>" would hide the answer, and its "```" would put the page's words in
 * the answer's place. So whoever looks for markup starts with the sealed text, in which other characters stand for the
 * signs of those stretches, one for one. What comes out of it is shown after `unseal`.
 */
import { FENCE, findClosingRun } from './codeFences';
import { stripReasoningFromContent } from './reasoning';
import { seal } from './seals';
import { createSettler } from './settling';
import { matchEnd, matchFrom } from './spans';

export type SealedText = string & { readonly isSealed: true };

/**
 * An output's own lines are indented, so the next fence under the first one ends it, whatever is glued to that. The last
 * group is an "output:" section that leaked out behind the block.
 */
const TOOL_OUTPUT =
  /((?:^([ \t]*))?```tool\n|^([ \t]*)```(?:ya?ml|tools)\n)([^]*?)(?:((?<=\n)\2\3```)(\s*output:\s*\n(?:[ \t].*\n?)*)?|(?![^]))/gm;
/** Ends the output of a finished answer that has no such fence. */
const FENCE_BEHIND_VALUE = /(?<=^[ \t-]*\w+: (?!["'|>])[^`\n]*)```/m;

function sealToolOutputs(text: string, isGrowing: boolean): string {
  // The long pattern takes far longer to find nothing.
  if (!/```(?:tool|ya?ml)/.test(text)) return text;
  return text.replace(TOOL_OUTPUT, (_, opener: string, _a, _b, output: string, fence = '', leaked = '') => {
    const glued = fence || isGrowing ? -1 : output.search(FENCE_BEHIND_VALUE);
    const end = glued === -1 ? output.length : glued;
    return opener + seal(output.slice(0, end)) + output.slice(end) + fence + seal(leaked);
  });
}

const THOUGHT_OR_CODE =
  /<(?:think|thought|redacted_thinking)(?:\s[^<>]*)?>|<\|channel\|>analysis<\|message\|>|`{3,}|`(?=[^`\n]+(?:`(?!``)|(?![^])))/gi;
/** A tag in backticks is one that the model thinks about. */
const THOUGHT_END = /(?<!`(?=<\/\w+>`))<\/(?:think|thought|redacted_thinking)\s*>|<\|start\|>assistant/gi;

function findEnd(text: string, opener: RegExpExecArray): RegExpExecArray | null {
  if (opener[0].startsWith(FENCE)) return findClosingRun(text, opener);
  return matchFrom(opener[0] === '`' ? /`/g : THOUGHT_END, text, matchEnd(opener));
}

/** Weak models put a media call into a block of code, and write nothing else. */
const isWrappedCall = (answer: string) =>
  answer.includes('<internal_tool>') &&
  /^`+[^`]*<internal_tool>[^`]*`*$/.test(stripReasoningFromContent(answer).trim());

/** Most answers have nothing to seal, and this tells at once. */
const MAY_HOLD_MARKUP = /<(?:\||\/?(?:think|thought|internal|\w+_))|\[MEDIA:|```(?:`|tool|ya?ml)/i;

export function sealAnswer(answer: string, isGrowing = false): SealedText {
  if (!MAY_HOLD_MARKUP.test(answer)) return answer as SealedText;
  const text = sealToolOutputs(answer, isGrowing);
  const holdsCode = !isWrappedCall(answer);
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
    const isCode = holdsCode && (end !== null || isGrowing);
    sealed += (isThought || isCode ? seal(inside) : inside) + (end?.[0] ?? '');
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
      if (!sealed.endsWith(PROBE)) return false;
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
