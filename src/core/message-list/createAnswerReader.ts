import { createDisplayReader } from '@/core/assistant-text/createDisplayReader';
import { splitAssistantReasoning } from '@/core/assistant-text/reasoning';
import { splitContentWithMediaMarkers, type MediaContentPart } from './mediaMarkers';

export type AnswerView = {
  /** The markdown without reasoning and tool blocks; what is copied. */
  displayText: string;
  parts: MediaContentPart[];
  /** The answer asks for media that has no marker yet. */
  awaitsMedia: boolean;
};

/** Makes a reader for one row, to be called with each version of its raw text. */
export function createAnswerReader(): (rawText: string, options: { role: string; isStreaming: boolean }) => AnswerView {
  const readDisplay = createDisplayReader();

  return (rawText, { role, isStreaming }) => {
    if (role !== 'assistant') {
      return { displayText: rawText, parts: rawText ? [{ type: 'text', text: rawText }] : [], awaitsMedia: false };
    }
    const { answer } = splitAssistantReasoning(rawText);
    const { displayMarkdown, pendingMediaToolName } = readDisplay(answer, { isStreaming });
    return {
      displayText: displayMarkdown,
      parts: splitContentWithMediaMarkers(displayMarkdown),
      awaitsMedia: pendingMediaToolName !== undefined,
    };
  };
}
