import { asList, asRecord, asText, isRecord, type UnknownRecord } from '@/core/values/narrow';
import { boundedJson } from './boundedJson';
import { readPageByLines } from './readPageByLines';
import { DOCUMENT_SEPARATOR, readStructuredPayload, readWebDocuments } from './readWebYaml';
import { isWebgetPageError, sanitizeWebgetFetchError, UNABLE_TO_FETCH_TITLE, type WebgetPage } from './webgetPage';

const MAX_ERROR_JSON_LENGTH = 10_000;
const STRAY_GET_LINE = /^([ \t]*tool_name:[ \t]*webget[ \t]*\r?\n)[ \t]*get[ \t]*\r?\n(?=[ \t]*url:)/im;

export function preprocessWebgetYaml(yaml: string): string {
  return yaml.replace(STRAY_GET_LINE, '$1');
}

function toPage(fields: UnknownRecord, requestedUrl: string): WebgetPage {
  const { url, text, title, statusCode, ...further } = fields;
  return {
    ...further,
    url: asText(url) ?? requestedUrl,
    text: asText(text) ?? '',
    // A page titled "404" arrives as a number.
    ...((typeof title === 'string' || typeof title === 'number') && { title: String(title) }),
    ...(typeof statusCode === 'number' && { statusCode }),
  };
}

function toErrorPage(output: UnknownRecord, url: string): WebgetPage {
  const error = asText(output.error) ?? boundedJson(output.error, MAX_ERROR_JSON_LENGTH) ?? '';
  const page = toPage(output, url);
  const title = page.title || UNABLE_TO_FETCH_TITLE;
  return { ...page, url, text: sanitizeWebgetFetchError(error), title, isFetchError: true };
}

export function extractPagesFromParsed(document: unknown): WebgetPage[] {
  if (!isRecord(document)) return [];
  const url = asText(document.url) ?? '';
  const { output } = document;
  if (!isRecord(output)) return url && typeof output === 'string' ? [{ url, text: output }] : [];

  const hasText = Boolean(asText(output.text));
  if (url && output.error && !hasText && asList(output.pages).length === 0) return [toErrorPage(output, url)];
  if (Array.isArray(output.pages)) return output.pages.map((entry) => toPage(asRecord(entry) ?? {}, url));
  return url && hasText ? [toPage(output, url)] : [];
}

export function parseWebgetPagesFromYaml(yaml: string): WebgetPage[] {
  const text = preprocessWebgetYaml(yaml);
  const pages = readWebDocuments(text).flatMap(extractPagesFromParsed);
  if (pages.length > 0) return pages;

  for (const part of text.split(DOCUMENT_SEPARATOR)) {
    const structured = extractPagesFromParsed(readStructuredPayload(part.trim()));
    const partPages = structured.length > 0 ? structured : readPageByLines(part);
    if (partPages.length > 0) return partPages;
  }
  return readPageByLines(text);
}

/** A fetch that has an address and an output counts as one page even when no page can be read from it. */
export function getWebgetPageCount(yaml: string): number {
  const { length } = parseWebgetPagesFromYaml(yaml);
  if (length > 0) return length;
  const payload = asRecord(readStructuredPayload(yaml));
  return payload?.url && payload.output ? 1 : 0;
}

export function partitionWebgetPages(pages: readonly WebgetPage[]): {
  successPages: WebgetPage[];
  errorPages: WebgetPage[];
} {
  return {
    successPages: pages.filter((page) => !isWebgetPageError(page)),
    errorPages: pages.filter(isWebgetPageError),
  };
}
