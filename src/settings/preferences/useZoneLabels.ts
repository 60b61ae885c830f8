import { useCallback, useEffect, useState } from 'react';
import { formatTimezoneWithOffset } from '@/core/time/timezones';

const SLICE_MS = 8;
const FIRST_PAINT_MS = 100;
/** Clocks change at a full or a half hour, so a label holds until the next one. */
const LABEL_LIFE_MS = 30 * 60_000;

let kept: { period: number; labels: Map<string, string> } | undefined;

function keptLabels(): Map<string, string> {
  const period = Math.floor(Date.now() / LABEL_LIFE_MS);
  if (kept?.period !== period) kept = { period, labels: new Map() };
  return kept.labels;
}

/**
 * Each label needs a date formatter of its own, and all of them take a third of a second. A row makes its label on
 * demand; the rest are made in short slices for the search, which `known` serves once it has them. They are
 * kept for the next opening.
 */
export function useZoneLabels(groups: ReadonlyMap<string, readonly string[]>) {
  const [made] = useState(keptLabels);
  const [known, setKnown] = useState<ReadonlyMap<string, string>>(() => new Map(made));

  const labelOf = useCallback(
    (zone: string) => {
      if (!made.has(zone)) made.set(zone, formatTimezoneWithOffset(zone));
      return made.get(zone) ?? zone;
    },
    [made],
  );

  useEffect(() => {
    const waiting = [...groups.values()].flat().reverse();
    function makeSome() {
      const until = performance.now() + SLICE_MS;
      for (let zone = waiting.pop(); zone; zone = performance.now() < until ? waiting.pop() : undefined) labelOf(zone);
      if (waiting.length > 0) timer = setTimeout(makeSome);
      else setKnown((before) => (before.size === made.size ? before : new Map(made)));
    }
    let timer = setTimeout(makeSome, FIRST_PAINT_MS);
    return () => clearTimeout(timer);
  }, [groups, labelOf, made]);

  return { labelOf, known };
}
