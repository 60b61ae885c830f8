import { loadAll } from 'js-yaml';
import { isRecord } from '@/core/values/narrow';
import { MAX_YAML_ALIASES } from '@/core/web-tools/readWebYaml';

/** Reads a tool body. `document` is its first mapping with a `tool_name`; malformed YAML is not `isReadable`. */
export function readToolDocument(yaml: string): { isReadable: boolean; document?: Record<string, unknown> } {
  try {
    const mappings = loadAll(yaml, { maxAliases: MAX_YAML_ALIASES }).filter(isRecord);
    return { isReadable: true, document: mappings.find((mapping) => 'tool_name' in mapping) };
  } catch {
    return { isReadable: false };
  }
}

/** Puts back the spaces that go missing after a list dash and before image data. */
export function repairToolYamlLines(yaml: string): string {
  return yaml
    .replace(/^([ \t]*-)(?=[A-Za-z_])/gm, '$1 ')
    .replace(/^([ \t]*\w+:)(?=data:|\[IMAGE_DATA_STRIPPED_FOR_POLLING\])/gm, '$1 ');
}
