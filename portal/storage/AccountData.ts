import { openMediaRecords, type MediaRecords } from '../media/MediaRecords.ts';
import { isRecord, type JsonRecord } from '../values.ts';
import type { Collection, DataFolder } from './DataFolder.ts';
import { isConversation, type Conversation } from './dialogTree.ts';

const RECORD_KINDS = [
  'agents',
  'consents',
  'deletion',
  'deployments',
  'external-sources',
  'file-sources',
  'images',
  'knowledge',
  'mcp-servers',
  'multi-dialogs',
  'personal-files',
  'plans',
  'settings',
  'shares',
  'tickets',
] as const;

/** The kinds of documents whose fields the portal only keeps and hands back. */
export type RecordKind = (typeof RECORD_KINDS)[number];

const DEFAULT_SETTINGS = { darkMode: 'auto', defaultModel: 'auto', orvaneMode: 'auto' };

/** Everything stored for one account. Routes get only the caller's, so nothing can leak to another. */
export class AccountData {
  readonly ownerId: string;
  readonly conversations: Collection<Conversation>;
  readonly media: MediaRecords;
  readonly records: Record<RecordKind, Collection<JsonRecord>>;

  constructor(folder: DataFolder, ownerId: string) {
    this.ownerId = ownerId;
    this.conversations = folder.collection(`users/${ownerId}/conversations`, isConversation);
    this.media = openMediaRecords(folder, ownerId);
    const collections = RECORD_KINDS.map((kind) => [kind, folder.collection(`users/${ownerId}/${kind}`, isRecord)]);
    this.records = Object.fromEntries(collections);
  }

  get settings(): JsonRecord {
    return this.records.settings.get('account') ?? DEFAULT_SETTINGS;
  }

  set settings(document: JsonRecord) {
    this.records.settings.set('account', document);
  }

  saveConversation(conversation: Conversation): Conversation {
    conversation.owner_id = this.ownerId;
    this.conversations.set(conversation.id, conversation);
    return conversation;
  }

  clear(): void {
    this.conversations.clear();
    for (const collection of [...Object.values(this.records), ...Object.values(this.media)]) collection.clear();
  }
}
