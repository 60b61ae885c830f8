import { isRecord, type UnknownRecord } from '@/core/values/narrow';

// The stored document has a closed schema. Each list is in the order in which a picked record carries its fields.

export const DIALOG_ROOT_SCHEMA_FIELD_NAMES: readonly string[] = [
  'activeDialogIndex',
  'aiIndex',
  'compactionCheckpoints',
  'creation_timestamp',
  'dialog',
  'dialogBranchMetadata',
  'dialogFolder',
  'draft',
  'hasUnreadContent',
  'lastViewedAt',
  'last_modified_timestamp',
  'extendedCacheRetention',
  'maxOutputMode',
  'mcp_tools',
  'media_generation_tools',
  'memoryMode',
  'metadata',
  'owner',
  'plugins',
  'retention',
  'selectedModel',
  'selectedPrompt',
  'selectedTemperature',
  'smartPasteEnabled',
  'streamingStatus',
  'title',
  'workflowMode',
];

export const DIALOG_DRAFT_SCHEMA_FIELD_NAMES: readonly string[] = [
  'prompt_text',
  'segments',
  'mentions',
  'pasted_content_chips',
  'file_contents',
  'pending_uploads',
  'updated_at',
  'version',
];

export const DIALOG_METADATA_SCHEMA_FIELD_NAMES: readonly string[] = [
  'source',
  'briefingConversationId',
  'executionConversationId',
  'parent_dialog_id',
  'parent_message_id',
  'parent_continuation_id',
  'parent_continuation_resume_when',
  'parent_continuation_status',
  'sub_agent_run_id',
  'sub_agent_group_id',
  'sub_agent_title',
  'sub_agent_goal',
  'sub_agent_item_index',
  'sub_agent_mode',
  'sub_agent_model_id',
  'sub_agent_max_concurrency',
  'agentic_mode',
  'agent_run_id',
  'agent_run_root_id',
  'scheduledAt',
  'scheduleId',
  'executionStatus',
  'imageProcessingMode',
  'agentId',
  'agentName',
  'teamMemberId',
  'teamMemberName',
  'teamMemberPlanId',
  'teamMemberPlanTitle',
  'teamMemberPlanSummary',
  'teamMemberPlanMarkdown',
  'knowledgebaseEntryId',
  'teamMemberPlanStatus',
  'teamMemberExecutionStartIndex',
  'teamMemberExecutionMode',
  'channelSource',
  'externalChatId',
  'externalUserName',
  'llm_state',
  'heavyConfig',
  'research_parent_query',
  'is_draft',
];

function pickFields(record: UnknownRecord, fields: readonly string[]): UnknownRecord {
  return Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, record[field]]));
}

export function pickDialogMetadataSchemaFields(metadata: UnknownRecord): UnknownRecord {
  return pickFields(metadata, DIALOG_METADATA_SCHEMA_FIELD_NAMES);
}

export function pickDraftPayloadSchemaFields(draft: UnknownRecord): UnknownRecord {
  return pickFields(draft, DIALOG_DRAFT_SCHEMA_FIELD_NAMES);
}

export function pickDialogRootSchemaFields(document: UnknownRecord): UnknownRecord {
  const picked = pickFields(document, DIALOG_ROOT_SCHEMA_FIELD_NAMES);
  if (isRecord(picked.metadata)) picked.metadata = pickDialogMetadataSchemaFields(picked.metadata);
  if (isRecord(picked.draft)) picked.draft = pickDraftPayloadSchemaFields(picked.draft);
  return picked;
}
