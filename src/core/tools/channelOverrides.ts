import type { MentionItem, MentionNamespace } from '@/core/mentions/types';
import { asRecord, asText } from '@/core/values/narrow';
import { dedupePluginIds } from './pluginIds';
import { computeToolsPolicy } from './toolsPolicy';
import type { EffectiveToolChannels, ToolChannelOverride } from './types';

/** What inlining the context of a message's mentions produced. This client leaves that to the portal. */
export type MentionContextResult = {
  fileContentsToAdd?: readonly unknown[];
  failedMentions?: readonly MentionItem[];
  contexts?: readonly { mention: MentionItem; truncated?: boolean }[];
  pluginsToAdd?: readonly string[];
};

type Mentions = readonly MentionItem[] | null | undefined;
type MaybeContext = MentionContextResult | null | undefined;

function inNamespaces(mentions: Mentions, ...namespaces: MentionNamespace[]): MentionItem[] {
  return (mentions ?? []).filter((mention) => namespaces.includes(mention.namespace));
}

function mentionNamespaceNeedsKbTools(mentions: Mentions): MentionItem[] {
  return inNamespaces(mentions, 'knowledgebase');
}

function mentionNamespaceNeedsFileTools(mentions: Mentions): MentionItem[] {
  return inNamespaces(mentions, 'media', 'onedrive', 'external', 'files');
}

function truncatedMentions(context: MaybeContext): MentionItem[] {
  return (context?.contexts ?? []).filter((entry) => entry.truncated === true).map((entry) => entry.mention);
}

function override(
  channel: ToolChannelOverride['channel'],
  reason: string,
  mentions: MentionItem[],
): ToolChannelOverride {
  return { channel, reason, mentionTitles: mentions.map((mention) => mention.title) };
}

function knowledgebaseOverride(mentions: Mentions, context: MaybeContext): ToolChannelOverride | undefined {
  const mentioned = mentionNamespaceNeedsKbTools(mentions);
  if (mentioned.length > 0) return override('knowledgebase', '@-mention knowledgebase', mentioned);
  const failed = mentionNamespaceNeedsKbTools(context?.failedMentions);
  if (failed.length > 0) return override('knowledgebase', 'failed to inline @-mention knowledgebase context', failed);
  const truncated = mentionNamespaceNeedsKbTools(truncatedMentions(context));
  return truncated.length > 0 ? override('knowledgebase', 'truncated @-mention knowledgebase context', []) : undefined;
}

function fileRetrievalOverride(mentions: Mentions, context: MaybeContext): ToolChannelOverride | undefined {
  const mentioned = mentionNamespaceNeedsFileTools(mentions);
  if (mentioned.length > 0 || context?.fileContentsToAdd?.length) {
    return override('fileRetrieval', '@-mention file or media', mentioned);
  }
  const failed = mentionNamespaceNeedsFileTools(context?.failedMentions);
  if (failed.length > 0) return override('fileRetrieval', 'failed to inline @-mention file context', failed);
  const truncated = mentionNamespaceNeedsFileTools(truncatedMentions(context));
  return truncated.length > 0 ? override('fileRetrieval', 'truncated @-mention file context', []) : undefined;
}

function externalFilesOverride(mentions: Mentions): ToolChannelOverride | undefined {
  const mentioned = inNamespaces(mentions, 'files', 'virtual-folder');
  return mentioned.length > 0 ? override('externalFiles', '@-mention external file or folder', mentioned) : undefined;
}

function extensionsOverride(mentions: Mentions, context: MaybeContext): ToolChannelOverride | undefined {
  const mentioned = inNamespaces(mentions, 'plugins');
  const namesPlugin = context?.pluginsToAdd
    ? context.pluginsToAdd.length > 0
    : mentioned.some((mention) => asText(asRecord(mention.data)?.pluginId));
  return namesPlugin ? override('extensions', '@-mention plugin', mentioned) : undefined;
}

/** The channels that a message's mentions force open, at most one override for each. */
export function resolveMentionToolOverrides(mentions?: Mentions, context?: MaybeContext): ToolChannelOverride[] {
  return [
    knowledgebaseOverride(mentions, context),
    fileRetrievalOverride(mentions, context),
    externalFilesOverride(mentions),
    extensionsOverride(mentions, context),
  ].filter((entry) => entry !== undefined);
}

function addContextPlugins(channels: EffectiveToolChannels, context: MaybeContext): void {
  if (!context?.pluginsToAdd?.length) return;
  channels.ragPluginIds = dedupePluginIds([...channels.ragPluginIds, ...context.pluginsToAdd]);
}

/** Changes `channels` in place and leaves the policy to the caller. */
export function applyMentionOverridesToChannels(
  channels: EffectiveToolChannels,
  overrides: readonly ToolChannelOverride[],
  context?: MaybeContext,
): void {
  for (const { channel } of overrides) {
    if (channel === 'extensions') addContextPlugins(channels, context);
    else channels[channel] = true;
  }
  channels.overrides = [...channels.overrides, ...overrides];
}

/** Changes `channels` in place: attached files can be read even with tools off. */
export function applyConversationAttachmentFileRetrievalOverride(
  channels: EffectiveToolChannels,
  attachmentCount = 0,
): void {
  if (!(attachmentCount > 0)) return;
  if (!channels.fileRetrieval) {
    channels.overrides.push({ channel: 'fileRetrieval', reason: 'conversation has attached files' });
  }
  channels.fileRetrieval = true;
  channels.toolsPolicy = computeToolsPolicy(channels);
}
