import type { ChatView } from '@/core/settings/types';

export type AssistantActionKey = 'download' | 'share' | 'flag' | 'copy' | 'regenerate' | 'audio' | 'info';
export type CopyMode = 'plain' | 'markdown';

export type AssistantActionOptions = {
  includeRegenerate?: boolean;
  includeShare?: boolean;
  includeDownload?: boolean;
  includeAudio?: boolean;
};

export type AssistantActionHandlers = {
  onCopy?: () => void;
  onShare?: () => void;
  onDownload?: () => void;
  onFlag?: () => void;
  onRegenerate?: () => void;
  onInfo?: () => void;
};

const ADVANCED_KEYS: AssistantActionKey[] = ['download', 'share', 'flag', 'copy', 'regenerate', 'audio', 'info'];
const BASIC_KEYS: AssistantActionKey[] = ['share', 'flag', 'copy', 'audio'];

export function getAssistantActionKeys(chatView: ChatView, options: AssistantActionOptions = {}): AssistantActionKey[] {
  const included: Partial<Record<AssistantActionKey, boolean>> = {
    regenerate: options.includeRegenerate,
    share: options.includeShare,
    download: options.includeDownload,
    audio: options.includeAudio,
  };
  return (chatView === 'advanced' ? ADVANCED_KEYS : BASIC_KEYS).filter((key) => included[key] !== false);
}

export function shouldShowAssistantActions(isMessageStreaming: boolean): boolean {
  return !isMessageStreaming;
}

/** "audio" has no handler here: the speech control has two of its own. */
export function findAssistantActionHandler(
  key: AssistantActionKey,
  handlers: AssistantActionHandlers,
): (() => void) | undefined {
  return {
    copy: handlers.onCopy,
    share: handlers.onShare,
    download: handlers.onDownload,
    flag: handlers.onFlag,
    regenerate: handlers.onRegenerate,
    info: handlers.onInfo,
    audio: undefined,
  }[key];
}

export function handleAssistantAction(key: AssistantActionKey, handlers: AssistantActionHandlers): void {
  findAssistantActionHandler(key, handlers)?.();
}

export function getCopyActionLabel(isCopied: boolean, copyLabel: string, copiedLabel: string): string {
  return isCopied ? copiedLabel : copyLabel;
}

export function buildAssistantActionLabels(
  isCopied: boolean,
  { copied, ...labels }: Record<AssistantActionKey | 'copied', string>,
): Record<AssistantActionKey, string> {
  return { ...labels, copy: getCopyActionLabel(isCopied, labels.copy, copied) };
}

export function buildCopyMenuActions(titles: Record<CopyMode, string>) {
  return [
    { id: 'plain', title: titles.plain, image: 'doc.text' },
    { id: 'markdown', title: titles.markdown, image: 'doc.richtext' },
  ] as const;
}

export function handleCopyMenuAction(id: string, handlers: { onPlain: () => void; onMarkdown: () => void }): void {
  if (id === 'plain') handlers.onPlain();
  else if (id === 'markdown') handlers.onMarkdown();
}
