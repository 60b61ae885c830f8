import { extractToolBlocksRobust, isToolBlockComplete } from '@/library/assistant-text/toolBlocks';
import type { GeneratedOfficeFile } from './generatedOfficeFiles';

type NamedFile = Pick<GeneratedOfficeFile, 'filename' | 'artifactId'>;

const MEDIA_OR_TOOL_MARKER = /\[(?:IMAGE|VIDEO|AUDIO|SPEECH|TOOL_EXECUTED):[^\]]+\]/g;

function buildOfficeMarker(files: readonly NamedFile[]): string {
  const entries = files.map((file) => `file=${file.filename.replace(/[[\]]/g, '')} id=${file.artifactId}`);
  return entries.length === 0 ? '[TOOL_EXECUTED:office]' : `[TOOL_EXECUTED:office ${entries.join(', ')}]`;
}

/** Leaves a marker in the block's place. If the text lacks the block, the first one that names a file is replaced. */
export function stripOfficeToolBlockFromText(text: string, block: string, files: readonly NamedFile[] = []): string {
  const target = text.includes(block)
    ? block
    : extractToolBlocksRobust(text).find(
        ({ fullMatch, yamlContent }) => isToolBlockComplete(fullMatch) && yamlContent.includes('artifact_id'),
      )?.fullMatch;
  // A function, because a "$" in a file name would be read as a replacement pattern.
  return target ? text.replace(target, () => buildOfficeMarker(files)) : text;
}

/** Replaces each block by the marker, or appends the marker when the block is no longer in the text. */
export function applyOfficeToolBlockMarkers(
  text: string,
  blocks: readonly string[],
  files: readonly NamedFile[] = [],
): string {
  let marked = text;
  for (const block of blocks) {
    marked = marked.includes(block)
      ? stripOfficeToolBlockFromText(marked, block, files)
      : [marked.trim(), buildOfficeMarker(files)].filter(Boolean).join('\n\n');
  }
  return marked;
}

/** Reduces an answer that produced files to their labels and its markers. */
export function suppressAssistantTextForGeneratedOfficeFiles(
  text: string | null | undefined,
  labels: readonly string[] = [],
): string {
  if (typeof text !== 'string' || text === '') return '';
  // Behind the last bracket no marker closes, and each unclosed one would be searched to the end of the text.
  const markers = text.slice(0, text.lastIndexOf(']') + 1).match(MEDIA_OR_TOOL_MARKER) ?? [];
  return [...labels.filter(Boolean).map((label) => `\`${label}\``), ...markers].join('\n');
}
