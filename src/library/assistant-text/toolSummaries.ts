import { joinYamlDocuments } from '@/core/web-tools/readWebYaml';
import { isWebgetPageError, type WebgetPage } from '@/core/web-tools/webgetPage';

export type WebsearchSummaryLabel = { labelKey: 'searchedWebCount' | 'searchedWeb'; count?: number };
export type WebgetSummaryLabel = { labelKey: 'fetchedPages' | 'fetchedWebPage'; count?: number };

export function normalizeSummaryToolName(name?: string | null): string {
  const lowerCased = (name ?? '').toLowerCase();
  if (!lowerCased) return 'tool';
  return ['email', 'websearch', 'webget'].find((family) => lowerCased.includes(family)) ?? lowerCased;
}

export function buildWebsearchSummaryLabel(count: number): WebsearchSummaryLabel {
  return count > 0 ? { labelKey: 'searchedWebCount', count } : { labelKey: 'searchedWeb' };
}

export function buildWebgetSummaryLabel(count: number): WebgetSummaryLabel {
  return count > 0 ? { labelKey: 'fetchedPages', count } : { labelKey: 'fetchedWebPage' };
}

export function joinWebgetYamlDocuments(bodies: readonly string[]): string {
  return joinYamlDocuments(bodies.map((body) => body.trim()).filter(Boolean));
}

export function webgetChipShowsErrorDot(pages: readonly WebgetPage[]): boolean {
  return pages.length === 1 && pages.every(isWebgetPageError);
}
