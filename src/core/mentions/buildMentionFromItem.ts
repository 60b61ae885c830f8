import { asText } from '@/core/values/narrow';
import { createMention, type MentionContent } from './createMention';
import type { MentionData } from './mentionData';
import { isExternalFolderMentionData, isMediaMentionData, isVirtualFolderMentionData } from './mentionDataGuards';
import { MEDIA_TYPE_ICONS } from './namespaces';
import { EXTERNAL_FILE_REF } from './sources/connectedFiles';
import type { MentionBrowserItem, MentionItem, MentionNamespace } from './types';

/** What differs from the row's own namespace, title, icon and data. */
type Overrides = Partial<MentionContent>;

function textAt(data: MentionData, field: string): string | undefined {
  return asText(Reflect.get(data, field));
}

function describeFile(data: MentionData, rowIcon: string | undefined): Overrides | undefined {
  if (isVirtualFolderMentionData(data)) {
    return { namespace: 'virtual-folder', title: data.folderLabel, icon: rowIcon ?? 'IconFiles' };
  }
  if (!isExternalFolderMentionData(data)) {
    const isExternal = textAt(data, 'sourceType') === EXTERNAL_FILE_REF;
    return { title: textAt(data, 'fileName'), icon: isExternal ? 'IconWorld' : 'IconFile' };
  }
  if (data.folderPath) return { title: data.folderName || data.folderPath, icon: 'IconFolder' };
  if (!data.datasourceId) return undefined;
  const title = data.sourceLabel || data.datasourceId;
  return { title, icon: rowIcon ?? 'IconFolder', data: { ...data, folderName: title } };
}

function describe(namespace: MentionNamespace, item: MentionBrowserItem, data: MentionData): Overrides | undefined {
  switch (namespace) {
    case 'files':
      return describeFile(data, item.icon);
    case 'chats':
      return { title: textAt(data, 'conversationTitle'), icon: 'IconMessages' };
    case 'agents': {
      const agentTitle = textAt(data, 'agentTitle');
      const isRun = Boolean(textAt(data, 'runConversationId'));
      return { title: isRun ? `${agentTitle} - ${item.title}` : agentTitle, icon: 'IconRobot' };
    }
    case 'knowledgebase': {
      const title = textAt(data, 'entryTitle');
      const isWikiPage = 'sourceType' in data && !('entryType' in data) && !('category' in data);
      return isWikiPage ? { namespace: 'external', title, icon: 'IconBook' } : { title, icon: 'IconDatabase' };
    }
    case 'team':
      return { title: textAt(data, 'displayName'), icon: 'IconUsers' };
    case 'plugins':
      return { title: textAt(data, 'pluginName'), icon: textAt(data, 'icon') || 'IconPuzzle' };
    case 'media':
      return {
        title: textAt(data, 'title'),
        icon: isMediaMentionData(data) ? MEDIA_TYPE_ICONS[data.mediaType] : 'IconPhoto',
      };
    case 'external':
      return { title: textAt(data, 'entryTitle'), icon: 'IconWorld' };
    case 'onedrive':
    case 'virtual-folder':
      break;
  }
  return {};
}

/** Returns the mention that a picked row becomes, or nothing for a row that only leads deeper. */
export function buildMentionFromItem(namespace: MentionNamespace, item: MentionBrowserItem): MentionItem | undefined {
  if (!item.mentionData || item.isCategory) return undefined;
  const overrides = describe(namespace, item, item.mentionData);
  return (
    overrides &&
    createMention({
      namespace: overrides.namespace ?? namespace,
      title: overrides.title || item.title,
      icon: overrides.icon ?? item.icon ?? '',
      data: overrides.data ?? item.mentionData,
    })
  );
}
