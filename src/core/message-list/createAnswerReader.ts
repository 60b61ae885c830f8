import { getPendingMediaToolName } from '@/core/assistant-text/mediaRequests';
import { createPieceReader, type Piece } from '@/core/assistant-text/pieces';
import { showPieces } from '@/core/assistant-text/showPieces';
import { withoutBegunName, type TextDirection } from '@/core/markdown/textDirection';
import type { MediaContentPart } from './mediaMarkers';

export type AnswerView = {
  pieces: Piece[];
  /** The markdown to copy, without reasoning and tool blocks. */
  displayText: string;
  parts: MediaContentPart[];
  /** The answer asks for media that has no marker yet. */
  awaitsMedia: boolean;
};

type Options = { role: string; isStreaming: boolean; direction?: TextDirection };

/** Makes a reader for one row, to be called with each version of its raw text. */
export function createAnswerReader(): (rawText: string, options: Options) => AnswerView {
  const read = createPieceReader();

  return (rawText, { role, isStreaming, direction }) => {
    if (role !== 'assistant') {
      const parts: MediaContentPart[] = rawText ? [{ type: 'text', text: rawText }] : [];
      return { pieces: [], displayText: rawText, parts, awaitsMedia: false };
    }
    const pieces = read(rawText, isStreaming);
    const { text, parts } = showPieces(pieces, isStreaming);
    const last = parts.at(-1);
    if (isStreaming && direction === 'rtl' && last?.type === 'text') last.text = withoutBegunName(last.text);
    return { pieces, displayText: text, parts, awaitsMedia: getPendingMediaToolName(pieces) !== undefined };
  };
}
