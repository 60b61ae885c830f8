import { useEffect, useState } from 'react';
import { splitContentWithMediaMarkers } from '@/core/assistant-text/showPieces';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';
import type { CopyMode } from '@/core/message-list/assistantActions';
import { copyToClipboard } from './copyToClipboard';

const CONFIRMATION_MS = 1500;

/** Generated media are cards in the app, but only their ids in the text. */
function plainText(markdown: string): string {
  const texts = splitContentWithMediaMarkers(markdown).flatMap((part) =>
    part.type === 'text' ? [part.text.trim()] : [],
  );
  return stripMarkdownForPlainCopy(texts.join('\n\n'));
}

/** `copiedAs` names the way of the last copy for a moment after the clipboard has taken it. */
export function useCopyAnswer(markdown: string) {
  const [copied, setCopied] = useState<{ mode: CopyMode } | null>(null);

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(null), CONFIRMATION_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy(mode: CopyMode): Promise<void> {
    if (!(await copyToClipboard(mode === 'plain' ? plainText(markdown) : markdown))) return;
    setCopied({ mode });
  }

  return {
    copiedAs: copied?.mode ?? null,
    copyPlain: () => void copy('plain'),
    copyMarkdown: () => void copy('markdown'),
  };
}
