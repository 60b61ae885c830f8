import type { UnknownRecord } from '@/core/values/narrow';
import { textsIn } from '@/core/values/narrow';
import { presentRecords } from '@/library/values/records';
import { buildUsageMetadata, type UsageFeature, type UsageMetadata, type UsageRequest } from './usageMetadata';

export type ChatUsageFacts = UsageRequest & {
  reasoningEffort?: string;
  fastMode?: boolean;
  verbosity?: string;
  maxOutputMode?: string;
  searchContextSize?: string;
  serviceTier?: string;
  promptCacheRetention?: string;
  thinkingBudgetTokens?: number;
  knowledgeGrounding?: boolean;
  groundingMode?: string;
  groundingSourceCount?: number;
  plugins?: readonly { id?: string; name?: string }[];
  nativeWebSearch?: boolean;
  mcpToolCount?: number;
  activeInternalToolNames?: readonly string[];
  encryption?: boolean;
  memoryMode?: boolean;
  workflowMode?: string;
  subAgentMode?: boolean;
  xaiTools?: readonly { type?: string }[];
};

function modelSettings(facts: ChatUsageFacts): UnknownRecord {
  return {
    reasoning_effort: facts.reasoningEffort || undefined,
    fast_mode: facts.fastMode ? true : undefined,
    verbosity: facts.verbosity || undefined,
    max_output_mode: facts.maxOutputMode || undefined,
    search_context_size: facts.searchContextSize || undefined,
    service_tier: facts.serviceTier || undefined,
    prompt_cache_retention: facts.promptCacheRetention || undefined,
    thinking_budget_tokens: facts.thinkingBudgetTokens,
  };
}

function feature(name: string, isOn: unknown, fields?: UnknownRecord): UsageFeature {
  return { name, enabled: Boolean(isOn), ...fields };
}

/** Lists every feature; the record keeps the enabled ones. */
function features(facts: ChatUsageFacts): UsageFeature[] {
  const { mcpToolCount = 0 } = facts;
  const internalTools = textsIn(facts.activeInternalToolNames);
  const workflowMode = facts.subAgentMode ? 'sub_agent' : facts.workflowMode;
  const grounding = { mode: facts.groundingMode || 'full', source_count: facts.groundingSourceCount ?? 0 };
  return [
    feature('knowledge_grounding', facts.knowledgeGrounding, grounding),
    ...presentRecords(facts.plugins).map(({ id, name }) =>
      feature('rag_tool', true, { tool: id || name || 'unknown' }),
    ),
    feature('native_web_search', facts.nativeWebSearch, { provider_tool: true }),
    feature('mcp_tools', mcpToolCount > 0, { count: mcpToolCount }),
    feature('internal_tools', internalTools.length > 0, { names: internalTools }),
    feature('encryption_orvane', facts.encryption),
    feature('memory', facts.memoryMode),
    feature('workflow_mode', workflowMode, { mode: workflowMode }),
  ];
}

export function buildChatUsageMetadata(facts: ChatUsageFacts): UsageMetadata {
  return buildUsageMetadata({
    ...facts,
    feature: facts.workflowMode === 'agent' || facts.subAgentMode ? 'agent' : 'chat',
    settings: modelSettings(facts),
    features: features(facts),
    tools: presentRecords(facts.xaiTools).flatMap(({ type }) => (type ? [{ name: type, provider_tool: true }] : [])),
  });
}
