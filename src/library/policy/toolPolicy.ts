import { asBoolean, recordFromKeys, unlessEmpty, withoutUnset } from '@/library/values/records';
import { partOf, type Partition } from './combineValues';
import type { ToolPolicy, ToolSetting } from './policyTypes';

export const TOOL_POLICY_KEYS = [
  'websearch',
  'webget',
  'grounding',
  'images',
  'video',
  'music',
  'cad3d',
  'office',
  'email',
  'externalFiles',
  'diagrams',
  'calculator',
  'knowledgebase',
  'memories',
  'mcp',
] as const;

type ToolPolicyKey = (typeof TOOL_POLICY_KEYS)[number];

export type EffectiveToolPolicy = Partial<Record<ToolPolicyKey, ToolSetting>>;

/** Unlike every other merge, one group's false beats the other groups' true. */
function resolveTool(levels: Partition<ToolPolicy>, tool: ToolPolicyKey): ToolSetting | undefined {
  const setting = recordFromKeys(['enabled', 'defaultOn'], (field) => {
    const [base, groups, user] = partOf(levels, ({ tools }) => asBoolean(tools?.[tool]?.[field]));
    return user ?? [false, true].find((value) => groups.includes(value)) ?? base;
  });
  return unlessEmpty(withoutUnset(setting));
}

export function mergeToolPolicyOverride(...levels: Partition<ToolPolicy>): EffectiveToolPolicy {
  return withoutUnset(recordFromKeys(TOOL_POLICY_KEYS, (tool) => resolveTool(levels, tool)));
}
