import type { TextTable } from './textTypes';

export function flattenTable(table: TextTable, prefix = ''): [key: string, text: string][] {
  return Object.entries(table).flatMap(([segment, entry]): [string, string][] =>
    typeof entry === 'string' ? [[prefix + segment, entry]] : flattenTable(entry, `${prefix}${segment}.`),
  );
}
