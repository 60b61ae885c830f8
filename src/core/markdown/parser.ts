import MarkdownIt, { type StateCore, type Token } from 'markdown-it';
import asianEmphasis from 'markdown-it-cjk-friendly';
import { completeGrowingBlocks } from './growingBlocks';
import { closeGrowingMarks } from './growingMarks';

export type ParseOptions = {
  /** More text will follow. The end is parsed as what it is about to become. */
  isGrowing?: boolean;
};

export const parser = new MarkdownIt({ html: false, linkify: true });
// Only addresses with a scheme: "setup.py" is a file, not a site in Paraguay.
parser.linkify.set({ fuzzyLink: false });
// The parser would leave a refused link's brackets and address in the text; `toInlineNodes` keeps just its label.
parser.validateLink = () => true;

// The search for bare addresses is slow, above all on a phone, and most texts hold none.
const findsAddress = parser.linkify.test.bind(parser.linkify);
parser.linkify.test = (text) => /\/\/|@/.test(text) && findsAddress(text);

// "**重要：**请" is bold, though no blank tells which of the two marks closes.
parser.use(asianEmphasis).use(completeGrowingBlocks).use(closeGrowingMarks);
parser.core.ruler.at('inline', parseTexts);

/** The text that is still growing, if any. In a table, empty cells may follow it, or its cell may be finished. */
function findGrowingText({ src, tokens }: StateCore): Token | undefined {
  const last = tokens.findLast(({ nesting }) => nesting >= 0);
  const text = last?.type === 'inline' ? tokens.findLast(({ content }) => content !== '') : undefined;
  return text && src.trimEnd().endsWith(lastLineOf(text.content)) ? text : undefined;
}

const lastLineOf = (text: string) => text.slice(text.lastIndexOf('\n') + 1).trimEnd();

function parseTexts(state: StateCore): void {
  const { md, env, tokens } = state;
  const growingText = env.isGrowing ? findGrowingText(state) : undefined;
  for (const token of tokens) {
    if (token.type !== 'inline') continue;
    md.inline.parse(token.content, md, { ...env, isGrowing: token === growingText }, token.children ?? []);
  }
}
