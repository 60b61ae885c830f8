/** What one request used, as the server's usage accounting stores it. Empty parts are left out. */
import { asRecord, isRecord, type UnknownRecord } from '@/core/values/narrow';
import { presentRecords, unlessEmpty, withoutUnset } from '@/library/values/records';

export const USAGE_METADATA_SCHEMA_VERSION = 1;

export type UsageFeature = UnknownRecord & { name: string; enabled: boolean; overhead_billable?: boolean };
export type UsageTool = { name: string; provider_tool: boolean };
export type BillableDimension = { key: string; value: string | number | boolean; unit?: string };

export type UsageMetadata = {
  schema_version: number;
  feature: string;
  request_id?: string;
  conversation_id?: string;
  user_id?: string;
  model_requested?: string;
  model_resolved?: string;
  settings?: UnknownRecord;
  features?: UsageFeature[];
  tools?: UsageTool[];
  billable_dimensions?: BillableDimension[];
};

export type UsageRequest = {
  requestId?: string;
  conversationId?: string;
  userId?: string;
  modelRequested?: string;
  modelResolved?: string;
};

export type UsageFacts = UsageRequest & {
  feature: string;
  settings?: UnknownRecord;
  features?: readonly UsageFeature[];
  tools?: readonly UsageTool[];
  billableDimensions?: readonly BillableDimension[];
};

export function buildUsageMetadata(facts: UsageFacts): UsageMetadata {
  const features = presentRecords(facts.features)
    .filter(({ enabled }) => enabled)
    .map((feature) => ({ ...feature, overhead_billable: feature.overhead_billable ?? false }));
  return withoutUnset({
    schema_version: USAGE_METADATA_SCHEMA_VERSION,
    feature: facts.feature,
    request_id: facts.requestId || undefined,
    conversation_id: facts.conversationId || undefined,
    user_id: facts.userId || undefined,
    model_requested: facts.modelRequested || undefined,
    model_resolved: facts.modelResolved || undefined,
    settings: unlessEmpty(withoutUnset(asRecord(facts.settings) ?? {})),
    features: unlessEmpty(features),
    tools: unlessEmpty(presentRecords(facts.tools)),
    billable_dimensions: unlessEmpty(presentRecords(facts.billableDimensions)),
  });
}

export function createBillableDimension(
  key: string,
  value: BillableDimension['value'],
  unit?: string,
): BillableDimension {
  return unit ? { key, value, unit } : { key, value };
}

export function serializeUsageMetadata(metadata: UsageMetadata): string {
  return JSON.stringify(metadata);
}

/** Takes a value that is already decoded, and checks only the two fields that every version has. */
export function parseUsageMetadata(value: unknown): UsageMetadata | null {
  const isMetadata = isRecord(value) && typeof value.schema_version === 'number' && typeof value.feature === 'string';
  return isMetadata ? (value as UsageMetadata) : null;
}
