/*
 * Provides the places outside the chats from which something can be mentioned: wikis made of
 * nested pages, file stores made of paths, and personal files. seedMentionSources() writes each
 * kind into its own collection of the account. The page trees are built anew on every call because
 * they contain times, whereas the file stores are constants.
 */
import type { ExternalSource, FileSource, Page } from '../mentions/sourceRecords.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { DAY, minutesAgoIso, seedId } from './ids.ts';

export const DEMO_SOURCES = {
  /** "Support wiki": three levels deep, with two pages called "Overview". */
  wiki: seedId(15, 1),
  /** "Product notes", still indexing. */
  indexing: seedId(15, 2),
  /** "Team cloud": has a folder "Reports", and "Scans" with more files than a listing holds. */
  cloud: seedId(15, 3),
  /** "Office server": has a folder "Reports" too. */
  server: seedId(15, 4),
};

/**
 * The id also becomes the end of the page's address, so it must be unique within the whole tree
 * and not just among siblings. That is why the two pages titled "Overview" are called
 * billing-overview and accounts-overview.
 */
function page(id: string, title: string, content: string, children: Page[] = []): Page {
  return { id, title, content, url: `https://wiki.example/${id}`, updatedAt: minutesAgoIso(6 * DAY), children };
}

function externalSources(): ExternalSource[] {
  const wikiPages = [
    page('billing', 'Billing', 'How invoices and refunds work.', [
      page('billing-overview', 'Overview', 'Invoices go out on the first of the month.'),
      page('refunds', 'Refunds', 'A refund takes five working days.', [
        page('partial-refunds', 'Partial refunds', 'Refund the unused months only.'),
      ]),
    ]),
    page('accounts', 'Accounts', 'Signing in, and what to do when that fails.', [
      page('accounts-overview', 'Overview', 'One account for each e-mail address.'),
      page('password-reset', 'Password reset', 'The reset link is valid for an hour.'),
    ]),
    page('office-hours', 'Office hours', 'Support answers from eight to six.'),
  ];
  const productPages = [page('roadmap', 'Roadmap', 'Offline mode comes in spring, reports in summer.')];
  return [
    { id: DEMO_SOURCES.wiki, name: 'Support wiki', type: 'work_support_wiki', status: 'ready', entries: wikiPages },
    { id: DEMO_SOURCES.indexing, name: 'Product notes', type: 'notion', status: 'indexing', entries: productPages },
  ];
}

/**
 * Index 0 gives "Scans/Scan 01.pdf" and index 29 gives "Scans/Scan 30.pdf". The leading zero makes
 * text order and number order agree.
 */
const SCANS = Array.from({ length: 30 }, (_, index) => `Scans/Scan ${String(index + 1).padStart(2, '0')}.pdf`);

/**
 * Folders have no entries of their own and exist only as the part of a path before a slash.
 * "Reports/Archive/2024.pdf" thus implies two levels.
 */
const FILE_SOURCES: FileSource[] = [
  {
    id: DEMO_SOURCES.cloud,
    label: 'Team cloud',
    type: 'nextcloud',
    connectorId: 'connector-cloud',
    paths: ['Welcome.md', 'Reports/Q1 results.pdf', 'Reports/Q2 results.pdf', 'Reports/Archive/2024.pdf', ...SCANS],
  },
  {
    id: DEMO_SOURCES.server,
    label: 'Office server',
    type: 'smb',
    connectorId: 'connector-server',
    paths: ['Reports/Travel costs.xlsx', 'Contracts/Hosting.pdf', 'Contracts/Office lease.pdf'],
  },
];

export function seedMentionSources({ records }: AccountData): void {
  for (const source of externalSources()) records['external-sources'].set(source.id, source);
  for (const source of FILE_SOURCES) records['file-sources'].set(source.id, source);
  const personalPaths = ['Receipts/Lisbon hotel.pdf', 'Reading list.txt'];
  // Personal files belong to no source with an id, so a single record under the fixed key "all"
  // holds every path.
  records['personal-files'].set('all', { paths: personalPaths });
}
