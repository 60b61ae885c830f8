import { asRecord, type UnknownRecord } from '@/core/values/narrow';

const SECRET_NAME = /password|secret|api_?key|token/i;

/** Masks top-level values only: a nested record is passed on as it is. */
export function redactSecretFields(config: unknown): UnknownRecord {
  const fields = Object.entries(asRecord(config) ?? {});
  return Object.fromEntries(fields.map(([name, value]) => [name, value && SECRET_NAME.test(name) ? '***' : value]));
}
