import { collapseBlankLines, normalizeCodeFenceNewlines } from './codeFences';
import { detectIncompleteInternalToolTag, stripInternalToolTagsForDisplay } from './internalToolTags';
import { removeRanges } from './spans';
import { detectIncompleteToolBlock, normalizeToolFenceNewlines } from './toolBlocks';
import { stripNonCanonicalToolCallMarkup } from './toolCallMarkup';
import { isInternalOnlyToolName } from './toolNames';
import { locateToolOutputs, type ToolOutput, type ToolOutputSearch } from './toolOutputs';

/** Hides tags and tool calls and repairs code fences. While streaming, what has begun and not ended is cut off. */
export function hideMarkup(raw: string, isStreaming: boolean): string {
  let text = isStreaming ? detectIncompleteInternalToolTag(raw).contentBefore : raw;
  text = stripInternalToolTagsForDisplay(text);
  text = stripNonCanonicalToolCallMarkup(text, { maskIncomplete: isStreaming });
  text = normalizeCodeFenceNewlines(text);
  if (!isStreaming) return text;

  const block = detectIncompleteToolBlock(text);
  return block.isIncomplete ? block.contentBefore : text;
}

/**
 * Takes the outputs of renderable tools out of the text, all in one pass. The tool fence repair shows in the
 * result only when the answer has such an output: in this text, or before it (`followsOutput`).
 */
export function removeToolOutputs(
  text: string,
  search: ToolOutputSearch,
  followsOutput = false,
): { markdown: string; outputs: ToolOutput[] } {
  const repaired = normalizeToolFenceNewlines(text);
  const outputs = locateToolOutputs(repaired, search).filter((output) => !isInternalOnlyToolName(output.toolName));
  const rest = outputs.length > 0 || followsOutput ? removeRanges(repaired, outputs) : text;
  return { markdown: collapseBlankLines(rest).trim(), outputs };
}
