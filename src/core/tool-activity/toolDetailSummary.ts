import { readToolDocument } from '@/core/assistant-text/toolDocument';
import { asText, isRecord, trimmedText } from '@/core/values/narrow';
import { boundedJson } from '@/core/web-tools/boundedJson';

/** `isStructured`: the value is indented JSON. */
export type DetailField = { key: string; value: string; isStructured: boolean };

export type ToolDetailSummary = {
  toolName: string;
  input: DetailField[];
  output: DetailField[];
  outputText?: string;
  error?: string;
};

type PlainValue = string | number | boolean | null | undefined;

export const TOOL_DETAIL_VALUE_MAX_CHARS = 600;

const NOT_INPUT = new Set(['tool_name', 'output', 'error', 'result']);

export function truncateToolDetailValue(text: string, maxChars = TOOL_DETAIL_VALUE_MAX_CHARS): string {
  return text.length <= maxChars ? text : `${text.slice(0, maxChars).trimEnd()}…`;
}

function isPlain(value: unknown): value is PlainValue {
  return value === null || typeof value !== 'object';
}

function describeValue(value: unknown): Omit<DetailField, 'key'> {
  const describe = (text: string, isStructured = false) => ({ value: truncateToolDetailValue(text), isStructured });
  if (isPlain(value)) return describe(String(value ?? '—').trim());
  if (Array.isArray(value) && value.every(isPlain)) return describe(value.join(', '));
  return describe(boundedJson(value, TOOL_DETAIL_VALUE_MAX_CHARS) ?? Object.prototype.toString.call(value), true);
}

function toFields(entries: [string, unknown][]): DetailField[] {
  return entries.map(([key, value]) => ({ key, ...describeValue(value) })).filter((field) => field.value !== '');
}

/** What an opened row shows of one tool's YAML; null when it holds no tool document. */
export function summarizeToolOutputYaml(yaml: string): ToolDetailSummary | null {
  const { document } = readToolDocument(yaml);
  if (!document) return null;

  const result = 'output' in document ? document.output : document.result;
  const outputText = result === undefined || result === null || isRecord(result) ? '' : describeValue(result).value;
  const error = trimmedText(document.error);
  return {
    toolName: asText(document.tool_name) ?? '',
    input: toFields(Object.entries(document).filter(([key]) => !NOT_INPUT.has(key))),
    output: isRecord(result) ? toFields(Object.entries(result)) : [],
    ...(outputText && { outputText }),
    ...(error && { error: truncateToolDetailValue(error) }),
  };
}

export function isEmptyToolDetailSummary(summary?: ToolDetailSummary | null): boolean {
  return (
    !summary || (summary.input.length === 0 && summary.output.length === 0 && !summary.outputText && !summary.error)
  );
}
