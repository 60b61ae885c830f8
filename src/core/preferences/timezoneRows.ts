import type { TimezoneRegion } from '@/core/time/timezones';
import { searchable } from '@/core/values/plainQuotes';

export type TimezoneRow = { kind: 'region' | 'zone'; name: string };

/** A zone's name has underscores, which nobody types. */
const spaced = (text: string) => searchable(text).replaceAll('_', ' ');

/** Region headers and their zones as one list. `labelOf` may not know a zone yet; its name is searched anyway. */
export function buildTimezoneRows(
  groups: ReadonlyMap<TimezoneRegion, readonly string[]>,
  search: string,
  labelOf: (zone: string) => string | undefined,
): TimezoneRow[] {
  const filter = spaced(search.trim());
  return [...groups].flatMap(([region, zones]): TimezoneRow[] => {
    const found = zones.filter((zone) => spaced(labelOf(zone) ?? zone).includes(filter));
    if (found.length === 0) return [];
    return [{ kind: 'region', name: region }, ...found.map((name) => ({ kind: 'zone', name }) as const)];
  });
}
