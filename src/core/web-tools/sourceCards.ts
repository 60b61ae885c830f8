import { isWebgetPageError, UNABLE_TO_FETCH_TITLE, type WebgetPage } from './webgetPage';
import type { WebsearchResult } from './websearchResults';

export type SourceCard<Payload = WebgetPage | WebsearchResult | { rawYaml: string }> = {
  id: string;
  kind: 'webget' | 'websearch';
  title: string;
  sourceName: string;
  /** Empty when the build names no favicon service. */
  faviconUrl: string;
  /** As the tool reported it: it may be no web address at all. */
  url: string;
  isError: boolean;
  previewText?: string;
  rawPayload: Payload;
};

type FaviconOptions = { faviconServiceUrl?: string };

const PREVIEW_LENGTH = 120;
const FAVICON_SIZE = '64';
const RAW_FALLBACK_HOST = 'example.com';

/** Undefined for what is no address. It may hold anything, so no favicon service gets it. */
function parseHostname(url: string): string | undefined {
  try {
    return new URL(url).hostname.replace(/^www\./, '');
  } catch {
    return undefined;
  }
}

export function hostnameFromUrl(url: string): string {
  return parseHostname(url) ?? url;
}

/**
 * The service's address may place the host and the size itself, as in "https://icons.example/{host}?s={size}".
 * Without "{host}" they are appended as the query fields `domain` and `size`.
 */
export function faviconUrlForHost(host: string | undefined, faviconServiceUrl?: string): string {
  if (!faviconServiceUrl || !host) return '';
  const template = faviconServiceUrl.includes('{host}')
    ? faviconServiceUrl
    : `${faviconServiceUrl}${faviconServiceUrl.includes('?') ? '&' : '?'}domain={host}&size={size}`;
  try {
    return template.replaceAll('{size}', FAVICON_SIZE).replaceAll('{host}', encodeURIComponent(host));
  } catch {
    // Half a surrogate pair can't be encoded.
    return '';
  }
}

function toPreview(text: string): string {
  const line = text.replace(/\s+/g, ' ').trim();
  return line.length > PREVIEW_LENGTH ? `${line.slice(0, PREVIEW_LENGTH - 1)}…` : line;
}

export function buildWebgetSourceCards(
  pages: readonly WebgetPage[],
  options: FaviconOptions & { unableToFetchTitle?: string } = {},
): SourceCard<WebgetPage>[] {
  const { unableToFetchTitle = UNABLE_TO_FETCH_TITLE, faviconServiceUrl } = options;
  return pages.map((page, index) => {
    const sourceName = hostnameFromUrl(page.url);
    const isError = isWebgetPageError(page);
    // The parser titles a failed fetch with the English placeholder; the caller's translation replaces it.
    const ownTitle = page.isFetchError && page.title === UNABLE_TO_FETCH_TITLE ? undefined : page.title;
    return {
      id: `webget-${index}-${page.url}`,
      kind: 'webget',
      title: ownTitle || (isError ? unableToFetchTitle : sourceName),
      sourceName,
      faviconUrl: faviconUrlForHost(parseHostname(page.url), faviconServiceUrl),
      url: page.url,
      isError,
      previewText: isError ? toPreview(page.text) : undefined,
      rawPayload: page,
    };
  });
}

export function buildWebsearchSourceCards(
  results: readonly WebsearchResult[],
  { faviconServiceUrl }: FaviconOptions = {},
): SourceCard<WebsearchResult>[] {
  return results.map((result, index) => {
    const sourceName = hostnameFromUrl(result.href);
    return {
      id: `websearch-${index}-${result.href}`,
      kind: 'websearch',
      title: result.title || sourceName,
      sourceName,
      faviconUrl: faviconUrlForHost(parseHostname(result.href), faviconServiceUrl),
      url: result.href,
      isError: false,
      previewText: result.snippet ? toPreview(result.snippet) : undefined,
      rawPayload: result,
    };
  });
}

export function buildWebsearchRawFallbackCard(
  rawYaml: string,
  { rawTitle, rawPreview, faviconServiceUrl }: FaviconOptions & { rawTitle?: string; rawPreview?: string } = {},
): SourceCard<{ rawYaml: string }> {
  return {
    id: 'websearch-raw-fallback',
    kind: 'websearch',
    title: rawTitle ?? 'Web search results (raw)',
    sourceName: rawPreview ?? 'Malformed tool output',
    faviconUrl: faviconUrlForHost(RAW_FALLBACK_HOST, faviconServiceUrl),
    url: '',
    isError: true,
    previewText: rawPreview ?? 'Could not parse structured results',
    rawPayload: { rawYaml },
  };
}

export function partitionSourceCards<Card extends SourceCard>(
  cards: readonly Card[],
): {
  successCards: Card[];
  errorCards: Card[];
} {
  return { successCards: cards.filter((card) => !card.isError), errorCards: cards.filter((card) => card.isError) };
}
