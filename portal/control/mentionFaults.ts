/**
 * Builds faults for the lists, trees and searches of sources from three groups of paths. Each
 * mapped path becomes a rule with its own count, so with `search-429` a file search still fails
 * once after a folder search has failed.
 */
const SEARCHES = ['/api/external-sources/search', '/api/external-files/folder-search', '/api/search/files'];
const TREES = ['/api/external-sources/*/tree', '/api/external-files/tree'];
/**
 * Paths without `*` match whole, so `/api/external-sources` does not catch the trees or searches
 * below it.
 */
const LISTS = ['/api/external-sources', '/api/knowledgebase/entries', '/api/knowledgebase/connected-file-sources'];

const TOO_MANY = { status: 429, headers: { 'Retry-After': '1' }, body: { error: 'Too many requests' } };

export const mentionFaults = {
  'search-429': {
    does: 'The next search of pages, of folders and of files answers 429',
    rules: SEARCHES.map((path) => ({ path, ...TOO_MANY, times: 1 })),
  },
  'source-trees-slow': {
    does: 'Reading the pages or a folder of a source takes 3 s',
    rules: TREES.map((path) => ({ path, delayMs: 3000 })),
  },
  'sources-empty-object': {
    does: 'Notes, sources, their trees and their searches answer {}',
    rules: [...LISTS, ...TREES, ...SEARCHES].map((path) => ({ path, body: {} })),
  },
  'notes-endless': {
    does: 'Every page of notes is empty and says that there are more',
    rules: [
      { method: 'GET', path: '/api/knowledgebase/entries', body: { entries: [], pagination: { hasMore: true } } },
    ],
  },
};
