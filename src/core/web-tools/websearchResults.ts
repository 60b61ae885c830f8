import { asRecord, asText, recordsIn } from '@/core/values/narrow';
import { readStructuredPayload } from './readWebYaml';

/** One search result. Every other field that the tool reported travels along. */
export type WebsearchResult = { title: string; href: string; snippet: string; [field: string]: unknown };

export type WebsearchReading = {
  results: WebsearchResult[];
  searchTerm?: string;
  /** The output could not be read as results. */
  hasParseFallback: boolean;
  rawYaml?: string;
};

function toResults(entries: unknown): WebsearchResult[] {
  return recordsIn(entries).flatMap((entry) => {
    const { title, href } = entry;
    if (typeof title !== 'string' || typeof href !== 'string') return [];
    return [{ ...entry, title, href, snippet: asText(entry.snippet) ?? '' }];
  });
}

export function parseWebsearchResultsFromYaml(yaml?: string | null): WebsearchReading {
  if (!yaml?.trim()) return { results: [], hasParseFallback: false };

  const payload = asRecord(readStructuredPayload(yaml));
  const searchTerm = asText(payload?.search_term) || asText(payload?.query) || undefined;
  const results = toResults(asRecord(payload?.output)?.results);
  if (results.length > 0 || searchTerm) return { results, searchTerm, hasParseFallback: false };

  const guessedTerm = /search_term:(.*)/.exec(yaml)?.[1]?.trim() || undefined;
  return { results, searchTerm: guessedTerm, hasParseFallback: true, rawYaml: yaml };
}

/** `rawYaml` is the last unreadable body; it counts as a fallback only when no body gave results. */
export function mergeWebsearchOutputs(bodies: readonly string[]): WebsearchReading {
  const readings = bodies.map(parseWebsearchResultsFromYaml);
  const results = readings.flatMap((reading) => reading.results);
  const rawYaml = readings.filter((reading) => reading.hasParseFallback).pop()?.rawYaml;
  return {
    results,
    searchTerm: readings.find((reading) => reading.searchTerm)?.searchTerm,
    hasParseFallback: rawYaml !== undefined && results.length === 0,
    rawYaml,
  };
}

export function getWebsearchResultCount(yaml: string): number {
  return parseWebsearchResultsFromYaml(yaml).results.length;
}
