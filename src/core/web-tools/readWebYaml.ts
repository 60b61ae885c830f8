import { CORE_SCHEMA, load, loadAll } from 'js-yaml';
import { parseJson } from '@/core/values/parseJson';

/** Real output has a handful at most; thousands of aliases turn a short body into an enormous value. */
export const MAX_YAML_ALIASES = 100;

// Only null, booleans, numbers and texts, and a repeated key takes its last value. The library's own JSON_SCHEMA
// would read `error: ~` as the text "~" and so turn a good page into a failed one.
const OPTIONS = { schema: CORE_SCHEMA, json: true, maxAliases: MAX_YAML_ALIASES };

/** All documents of a YAML stream; none when it is malformed. */
export function readWebDocuments(yaml: string): unknown[] {
  try {
    return loadAll(yaml, OPTIONS);
  } catch {
    return [];
  }
}

/** One YAML document, else the same text as JSON, else nothing. */
export function readStructuredPayload(text: string): unknown {
  try {
    return load(text, OPTIONS);
  } catch {
    return parseJson(text);
  }
}

export const DOCUMENT_SEPARATOR = '\n---\n';

export function joinYamlDocuments(bodies: readonly string[]): string {
  return bodies.join(DOCUMENT_SEPARATOR);
}
