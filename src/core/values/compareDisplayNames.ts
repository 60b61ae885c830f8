// One collator for all: `localeCompare` with options builds a new one for every comparison.
const collator = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/** The order people expect of names: "Chat 2" before "Chat 10", whatever the case and accents. */
export function compareDisplayNames(a: string | null | undefined, b: string | null | undefined): number {
  return collator.compare(a ?? '', b ?? '');
}
