import { createDisplayReader } from '@/core/assistant-text/createDisplayReader';
import { createSealer } from '@/core/assistant-text/createSealer';
import { splitAssistantReasoning } from '@/core/assistant-text/reasoning';
import { TOOL_BLOCK_OPENER } from '@/core/assistant-text/toolBlocks';
import { withoutBegunName, type TextDirection } from '@/core/markdown/textDirection';
import { splitContentWithMediaMarkers, type MediaContentPart } from './mediaMarkers';

export type AnswerView = {
  /** The markdown without reasoning and tool blocks; what is copied after `unseal`. */
  displayText: string;
  parts: MediaContentPart[];
  /** The answer asks for media that has no marker yet. */
  awaitsMedia: boolean;
};

type Options = { role: string; isStreaming: boolean; direction?: TextDirection };

/** Behind prose in its line, the output of a tool that stays in sight would be read as markdown. */
const toolsOnOwnLines = (text: string) =>
  text.replaceAll(TOOL_BLOCK_OPENER, (opener, at: number) =>
    /[^\s`]/.test(text.charAt(at - 1)) ? `\n${opener}` : opener,
  );

/** Makes a reader for one row, to be called with each version of its raw text. */
export function createAnswerReader(): (rawText: string, options: Options) => AnswerView {
  const seal = createSealer();
  const readDisplay = createDisplayReader();

  return (rawText, { role, isStreaming, direction }) => {
    if (role !== 'assistant') {
      return { displayText: rawText, parts: rawText ? [{ type: 'text', text: rawText }] : [], awaitsMedia: false };
    }
    const { answer } = splitAssistantReasoning(seal(rawText, isStreaming));
    const { displayMarkdown, pendingMediaToolName } = readDisplay(toolsOnOwnLines(answer), { isStreaming });
    const shown = isStreaming && direction === 'rtl' ? withoutBegunName(displayMarkdown) : displayMarkdown;
    return {
      displayText: displayMarkdown,
      parts: splitContentWithMediaMarkers(shown),
      awaitsMedia: pendingMediaToolName !== undefined,
    };
  };
}
