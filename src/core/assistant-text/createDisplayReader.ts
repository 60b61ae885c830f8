import { endsInsideFence, repairCodeFences } from './codeFences';
import { hideMarkup, removeToolOutputs } from './displayCleanup';
import { getPendingMediaToolName, mentionsInternalTool } from './internalToolTags';
import type { AssistantDisplay } from './prepareAssistantMessageForDisplay';
import { createSettler, rememberByText, settledToolBodies } from './settling';
import { stripNonCanonicalToolCallMarkup } from './toolCallMarkup';
import { readNamedTool } from './toolOutputs';

export type DisplayReader = (
  text?: string | null,
  options?: { isStreaming?: boolean },
) => Omit<AssistantDisplay, 'summarySegments'>;

/** The rules for tags and tool calls look at the whole answer, so nothing settles from the first of them on. */
const TAG_OR_CALL = /internal_tool|<\|(?:to|re)|<\/?tool_call|_pasted_content/i;

/**
 * Makes a reader for one answer, to be called with each version of its text. It returns the `displayMarkdown` and
 * `pendingMediaToolName` of `prepareAssistantMessageForDisplay` for any text, and works only on what is new when the
 * text has grown.
 */
export function createDisplayReader(): DisplayReader {
  const readName = rememberByText(readNamedTool);

  const split = createSettler(
    () => ({ markdown: '', hasOutput: false, toolBodies: new Set<string>() }),
    (settled, chunk) => {
      if (TAG_OR_CALL.test(chunk)) return false;
      const { text, endsInsideBlock } = repairCodeFences(stripNonCanonicalToolCallMarkup(chunk));
      const bodies = endsInsideBlock ? undefined : settledToolBodies(text);
      if (!bodies) return false;

      const { markdown, outputs } = removeToolOutputs(text, { readName });
      // Removing a block whose opener is glued to prose can pair the remaining fences differently.
      if (endsInsideFence(markdown)) return false;

      settled.markdown += markdown;
      settled.hasOutput ||= outputs.length > 0;
      for (const body of bodies) settled.toolBodies.add(body);
      return true;
    },
  );

  return (text, options = {}) => {
    const raw = text ?? '';
    const isStreaming = options.isStreaming === true;
    const { settled, tail } = split(raw);
    const search = { completeOnly: isStreaming, earlierBodies: settled.toolBodies, readName };
    const { markdown } = removeToolOutputs(hideMarkup(tail, isStreaming), search, settled.hasOutput);
    const pendingMediaToolName = mentionsInternalTool(tail) ? getPendingMediaToolName(raw) : undefined;
    return { displayMarkdown: settled.markdown + markdown, ...(pendingMediaToolName && { pendingMediaToolName }) };
  };
}
