/** The keys that policy storage accepts, and what an administrator calls them. */
import { asText } from '@/core/values/narrow';
import { ownValue } from '@/library/values/records';

/** In their display order. A key without a label is shown as it is. */
const FEATURE_FLAGS: [key: string, label?: string][] = [
  ['knowledgebase', 'Knowledge base'],
  ['memories'],
  ['secureMediaStudio', 'Secure Media Studio'],
  ['grokHeavyMode', 'Grok heavy mode'],
  ['multiModelMode', 'Multi-model mode'],
  ['advancedSettings', 'Advanced settings'],
  ['solutionHub', 'Solution Hub'],
  ['creatorStudio', 'Viduduz Oduzer'],
  ['extensions'],
  ['agentManagement', 'Agent management'],
  ['teamMembers', 'Team members'],
  ['planMode', 'Plan mode'],
  ['planModeUi', 'Plan mode UI'],
  ['orvane'],
  ['priming'],
  ['microphoneInput', 'Microphone input'],
  ['retentionV1', 'Retention v1'],
  ['research'],
  ['webGrounding', 'Web grounding'],
  ['sessionEncryption', 'Session encryption'],
  ['mcp'],
  ['tts'],
  ['externalDataSearch', 'External data search'],
  ['officeGeneration', 'Office File Generation'],
  ['workerModelOffload', 'Worker model offload'],
  ['workerToolCalling', 'Worker tool calling'],
  ['externalSources', 'External sources'],
  ['agenticRuns', 'Agentic runs'],
  ['ticketAttachmentMigration'],
  ['credman', 'Credman'],
  ['localDraftMirror'],
  ['autoReloadWhenHidden'],
  ['requestToolAccess', 'Request tool access (model-initiated capability requests)'],
  ['diagramReadback', 'Diagram snapshot read-back (vision models see rendered diagrams)'],
];

type Keys = readonly string[];
type Labels = Readonly<Record<string, string>>;

export const POLICY_STACK_FEATURE_FLAG_KEYS: Keys = FEATURE_FLAGS.map(([key]) => key);

export const POLICY_STACK_FEATURE_FLAG_LABELS: Labels = Object.fromEntries(
  FEATURE_FLAGS.flatMap(([key, label]) => (label ? [[key, label]] : [])),
);

export const POLICY_STACK_BRANDING_KEYS: Keys = ['version', 'portalHeadline', 'portalSubline', 'instanceBanner'];

export const POLICY_STACK_INSTANCE_BANNER_KEYS: Keys = [
  'text',
  'severity',
  'dismissible',
  'autoDismiss',
  'autoDismissSeconds',
];

export const POLICY_STACK_BRANDING_FIELD_LABELS: Labels = {
  portalHeadline: 'Portal headline',
  portalSubline: 'Portal subline',
  instanceBanner: 'Login notification',
};

export function isPolicyStackFeatureFlagKey(key: string): boolean {
  return POLICY_STACK_FEATURE_FLAG_KEYS.includes(key);
}

export function isPolicyStackBrandingKey(key: string): boolean {
  return POLICY_STACK_BRANDING_KEYS.includes(key);
}

export function isPolicyStackInstanceBannerKey(key: string): boolean {
  return POLICY_STACK_INSTANCE_BANNER_KEYS.includes(key);
}

export function labelForPolicyStackFeatureFlag(key: string): string {
  return asText(ownValue(POLICY_STACK_FEATURE_FLAG_LABELS, key)) ?? key;
}

export function labelForPolicyStackBrandingField(key: string): string {
  return asText(ownValue(POLICY_STACK_BRANDING_FIELD_LABELS, key)) ?? key;
}
