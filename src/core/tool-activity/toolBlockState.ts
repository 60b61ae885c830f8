import {
  extractToolBlocksRobust,
  isToolBlockComplete,
  normalizeToolFenceNewlines,
} from '@/core/assistant-text/toolBlocks';
import { readToolDocument } from '@/core/assistant-text/toolDocument';

/** A tool has run once its block holds an `output`. */
export function isExecutedToolBlock(yaml: string): boolean {
  const { document } = readToolDocument(yaml);
  return document ? 'output' in document : /^[ \t]*output\s*:/m.test(yaml);
}

/** The tool named by the text's last tool block, when that block is not complete. */
export function openToolBlockName(text: string): string | null {
  const last = extractToolBlocksRobust(normalizeToolFenceNewlines(text)).pop();
  if (!last || isToolBlockComplete(last.fullMatch)) return null;
  return /tool_name:\s*["']?([\w.:-]+)/.exec(last.yamlContent)?.[1] ?? null;
}
