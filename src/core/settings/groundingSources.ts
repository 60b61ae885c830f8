const SONAR = 'perplexity_sonar';
/** The user can't select this source; it is on whenever `SONAR` is. */
export const SONAR_PRO = 'perplexity_sonar_pro';

export const DEFAULT_GROUNDING_SOURCE_IDS: readonly string[] = [
  'google_search',
  'grok_search',
  'grok_x_search',
  SONAR,
  'google_news',
  'polymarket',
];

export function expandSourceSelection(ids: readonly string[]): string[] {
  return ids.includes(SONAR) && !ids.includes(SONAR_PRO) ? [...ids, SONAR_PRO] : [...ids];
}

/** The sources that a request names; nothing while web research is off. */
export function resolveSelectedGroundingSources(input: {
  webResearchEnabled: boolean;
  storedSourceIds?: readonly string[] | null;
  defaultSourceIds?: readonly string[];
}): string[] | undefined {
  const { webResearchEnabled, storedSourceIds, defaultSourceIds = DEFAULT_GROUNDING_SOURCE_IDS } = input;
  if (!webResearchEnabled) return undefined;
  const chosen = storedSourceIds?.length ? storedSourceIds : defaultSourceIds;
  return expandSourceSelection(chosen.filter((id) => id !== SONAR_PRO));
}
