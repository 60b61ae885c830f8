import { json, Refusal } from '../http/reply.ts';
import { requireText, route, type SignedInCall } from '../http/route.ts';
import { omit } from '../values.ts';
import { contains, externalSourcesOf, type Page } from './sourceRecords.ts';

function allPages(pages: Page[]): Page[] {
  return pages.flatMap((page) => [page, ...allPages(page.children)]);
}

function listSources({ data }: SignedInCall) {
  const sources = externalSourcesOf(data).map(({ entries, ...source }) => ({
    ...source,
    itemCount: allPages(entries).length,
  }));
  return json({ sources });
}

function readTree({ data, id }: SignedInCall) {
  const source = externalSourcesOf(data).find((candidate) => candidate.id === id);
  if (!source) throw new Refusal(404, 'Source not found');
  return json({ entries: source.entries });
}

function search({ data, url }: SignedInCall) {
  const query = requireText(Object.fromEntries(url.searchParams), 'q');
  const sourceIds = url.searchParams.get('sourceIds')?.split(',');
  const results = externalSourcesOf(data)
    .filter(({ id }) => sourceIds?.includes(id) ?? true)
    .flatMap(({ id: sourceId, type: sourceType, entries }) =>
      allPages(entries)
        .filter(({ title, content }) => contains(`${title}\n${content}`, query))
        .map((page) => ({ entry: { ...omit(page, ['children']), sourceId, sourceType }, snippet: page.content })),
    );
  return json({ results });
}

export const externalSourceRoutes = [
  route('GET', '/api/external-sources', listSources),
  route('GET', '/api/external-sources/search', search),
  route('GET', '/api/external-sources/:id/tree', readTree),
];
