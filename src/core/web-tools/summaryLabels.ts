export type WebsearchSummaryLabel = { labelKey: 'searchedWebCount' | 'searchedWeb'; count?: number };
export type WebgetSummaryLabel = { labelKey: 'fetchedPages' | 'fetchedWebPage'; count?: number };

export function buildWebsearchSummaryLabel(count: number): WebsearchSummaryLabel {
  return count > 0 ? { labelKey: 'searchedWebCount', count } : { labelKey: 'searchedWeb' };
}

export function buildWebgetSummaryLabel(count: number): WebgetSummaryLabel {
  return count > 0 ? { labelKey: 'fetchedPages', count } : { labelKey: 'fetchedWebPage' };
}
