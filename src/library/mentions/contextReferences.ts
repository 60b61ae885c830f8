/** Mentions as the references that a media generation prompt carries. */
import type { MentionItem } from '@/core/mentions/types';
import { uniqueBy } from '@/library/values/uniqueBy';
import { isAgentMentionData, isChatMentionData, isTeamMentionData } from './mentionDataGuards';

const CHARACTERS_PER_TOKEN = 4;
const CHAT_NAMESPACES = new Set(['chats', 'agents', 'team']);

const REFERENCE_LABELS = new Map([
  ['chats', 'Chat'],
  ['agents', 'Agent'],
  ['knowledgebase', 'Knowledgebase'],
  ['team', 'Team'],
  ['plugins', 'Plugin'],
  ['media', 'Media'],
  ['onedrive', 'OneDrive'],
  ['external', 'External'],
  ['virtual-folder', 'Folder'],
  ['files', 'My Data'],
]);

export type ContextReference = {
  type: 'chat' | 'file' | 'web';
  id: string;
  name: string;
  extractedText?: string;
  tokenCount: number;
  metadata?: { sourceConversationId?: string; sourceUrl?: string };
};

type ResolvedMention = { mention: MentionItem; content: string; tokenCount?: number };

export function getMentionReferenceType(mention: MentionItem): 'chat' | 'file' {
  return CHAT_NAMESPACES.has(mention.namespace) ? 'chat' : 'file';
}

export function formatMentionReferenceName(mention: MentionItem): string {
  return `${REFERENCE_LABELS.get(mention.namespace) ?? 'Reference'}: ${mention.title}`;
}

function sourceConversationIdOf({ data }: MentionItem): string | undefined {
  if (isChatMentionData(data)) return data.conversationId;
  if (isAgentMentionData(data)) return data.runConversationId;
  return isTeamMentionData(data) ? data.teamMemberId : undefined;
}

export function buildMediaPromptContextReference({ mention, content, tokenCount }: ResolvedMention): ContextReference {
  return {
    type: getMentionReferenceType(mention),
    id: mention.id,
    name: formatMentionReferenceName(mention),
    extractedText: content,
    tokenCount: tokenCount ?? Math.ceil(content.length / CHARACTERS_PER_TOKEN),
    metadata: { sourceConversationId: sourceConversationIdOf(mention) },
  };
}

/** `resolve` reads the texts that the mentions stand for. */
export async function mentionsToMediaContextCore(
  mentions: readonly MentionItem[],
  resolve: (mentions: readonly MentionItem[]) => Promise<{ contexts: ResolvedMention[] }>,
): Promise<ContextReference[]> {
  if (mentions.length === 0) return [];
  return (await resolve(mentions)).contexts.map(buildMediaPromptContextReference);
}

/** Web pages are told apart by their address, everything else by its type and name. */
export function mergeContextReferences(
  first: readonly ContextReference[],
  second: readonly ContextReference[],
): ContextReference[] {
  return uniqueBy(
    [...first, ...second],
    ({ type, name, metadata }) => `${type}:${(type === 'web' && metadata?.sourceUrl) || name}`,
  );
}
