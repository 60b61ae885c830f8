import { finiteNumber, trimmedText } from '@/core/values/narrow';

export const DEFAULT_SUB_AGENT_MODE = 'off';
export const SUB_AGENT_MAX_CONCURRENCY_LIMIT = 10;
export const DEFAULT_SUB_AGENT_MAX_CONCURRENCY = 5;

/** The metadata keys of a conversation that the storage endpoint lets a client patch. */
export const CHATSTORAGE_DIALOG_METADATA_PATCH_KEYS = [
  'llm_state',
  'sub_agent_mode',
  'sub_agent_model_id',
  'sub_agent_max_concurrency',
  'teamMemberPlanId',
  'teamMemberPlanTitle',
  'teamMemberPlanSummary',
  'teamMemberPlanMarkdown',
  'teamMemberPlanStatus',
  'teamMemberExecutionMode',
  'teamMemberExecutionStartIndex',
] as const;

export type MultitaskSettings = { mode?: string; modelId?: string; maxConcurrency?: number };

export type SubAgentFields = {
  sub_agent_mode?: string;
  sub_agent_model_id?: string;
  sub_agent_max_concurrency?: number;
};

export function buildSubAgentChatFields({ mode, modelId, maxConcurrency }: MultitaskSettings): SubAgentFields {
  if (!mode || mode === 'off') return {};
  const model = trimmedText(modelId);
  const concurrency = Math.floor(finiteNumber(maxConcurrency) ?? DEFAULT_SUB_AGENT_MAX_CONCURRENCY);
  return {
    sub_agent_mode: mode,
    ...(model ? { sub_agent_model_id: model } : {}),
    sub_agent_max_concurrency: Math.min(SUB_AGENT_MAX_CONCURRENCY_LIMIT, Math.max(1, concurrency)),
  };
}

/** Switching off must clear the stored fields, which a patch does with null. */
export function buildMetadataPatchFromSettings({
  multitask = {},
}: {
  multitask?: MultitaskSettings;
}): SubAgentFields | Record<keyof SubAgentFields, null> {
  if (multitask.mode !== 'off') return buildSubAgentChatFields(multitask);
  return { sub_agent_mode: null, sub_agent_model_id: null, sub_agent_max_concurrency: null };
}

export function stripUndefinedMetadata(metadata: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(metadata).filter(([, value]) => value !== undefined));
}
