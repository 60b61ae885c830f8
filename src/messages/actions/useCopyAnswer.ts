import { useState } from 'react';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';
import type { CopyMode } from '@/core/message-list/assistantActions';
import { copyToClipboard } from './copyToClipboard';

const CONFIRMATION_MS = 1500;

/** `copiedAs` names the way of the last copy for a moment after the clipboard has taken it. */
export function useCopyAnswer(markdown: string) {
  const [copiedAs, setCopiedAs] = useState<CopyMode | null>(null);

  async function copy(mode: CopyMode): Promise<void> {
    if (!(await copyToClipboard(mode === 'plain' ? stripMarkdownForPlainCopy(markdown) : markdown))) return;
    setCopiedAs(mode);
    setTimeout(() => setCopiedAs(null), CONFIRMATION_MS);
  }

  return { copiedAs, copyPlain: () => void copy('plain'), copyMarkdown: () => void copy('markdown') };
}
