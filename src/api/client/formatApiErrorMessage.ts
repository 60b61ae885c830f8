import { asList, isRecord, type UnknownRecord } from '@/core/values/narrow';

const MAX_TEXT_LENGTH = 240;
const ERROR_LINE_PREFIX = 'error:';

function describeErrorRecord({ error, code, details, unsupportedFields }: UnknownRecord): string {
  const message = String(error);
  if (code === 'BRANCH_CONTEXT_REQUIRED') return message;
  if (typeof details === 'string' || typeof details === 'number' || typeof details === 'boolean') {
    return `${message}: ${details}`;
  }
  const fields = asList(unsupportedFields);
  return fields.length > 0 ? `${message} (${fields.join(', ')})` : message;
}

function describeErrorText(text: string): string {
  const errorLine = text
    .split('\n')
    .map((line) => line.trim())
    .find((line) => line.startsWith(ERROR_LINE_PREFIX));
  return errorLine ? errorLine.slice(ERROR_LINE_PREFIX.length).trim() : text.trim().slice(0, MAX_TEXT_LENGTH);
}

export function formatApiErrorMessage(payload: unknown, status: number): string {
  if (isRecord(payload) && 'error' in payload) return describeErrorRecord(payload);
  if (typeof payload === 'string' && payload.trim() !== '') return describeErrorText(payload);
  return `Request failed with status ${status}`;
}
