import { asRecord, type UnknownRecord } from '@/core/values/narrow';
import {
  DIALOG_DRAFT_SCHEMA_FIELD_NAMES,
  DIALOG_METADATA_SCHEMA_FIELD_NAMES,
  DIALOG_ROOT_SCHEMA_FIELD_NAMES,
} from './dialogSchema';
import type { CheckResult } from './types';

const REQUIRED_FIELDS = ['owner', 'dialogFolder', 'title', 'dialog', 'last_modified_timestamp', 'creation_timestamp'];

function unexpectedFields(record: unknown, schema: readonly string[], label: string): string[] {
  return Object.keys(asRecord(record) ?? {})
    .filter((field) => !schema.includes(field))
    .map((field) => `Unexpected ${label} not in schema: ${field}`);
}

export function validateAgainstSchema(document: UnknownRecord): CheckResult {
  const issues = [
    ...REQUIRED_FIELDS.filter((field) => !document[field]).map((field) => `Missing required field: ${field}`),
    ...unexpectedFields(document, DIALOG_ROOT_SCHEMA_FIELD_NAMES, 'field'),
    ...unexpectedFields(document.metadata, DIALOG_METADATA_SCHEMA_FIELD_NAMES, 'metadata field'),
    ...unexpectedFields(document.draft, DIALOG_DRAFT_SCHEMA_FIELD_NAMES, 'draft field'),
  ];
  if (document.dialog && !Array.isArray(document.dialog)) issues.push('dialog field must be an array');
  return { valid: issues.length === 0, issues };
}
