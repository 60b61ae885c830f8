import { loadAll } from 'js-yaml';

/** A body that a model got wrong holds no documents. */
export function readYamlDocuments(yaml: string): unknown[] {
  try {
    return loadAll(yaml);
  } catch {
    return [];
  }
}
