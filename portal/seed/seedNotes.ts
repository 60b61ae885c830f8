/*
 * Fills an account with notes that differ in how they are nested, shared, encrypted or owned.
 * note() takes the four fields common to them all, and its last argument adds what makes a note
 * special. Parents are linked by id through parentEntryId, with the ids taken from DEMO_NOTES.
 * seedNotes() then derives each note's sort order and age from its place in the list.
 */
import type { AccountData } from '../storage/AccountData.ts';
import type { JsonRecord } from '../values.ts';
import { DAY, minutesAgoIso, seedId } from './ids.ts';

/** The demo account's notes: one of every kind that the editor tells apart. */
export const DEMO_NOTES = {
  /** "Travel expenses", the first of the list. */
  personal: seedId(10, 1),
  /** "Mileage rates", below "Travel expenses". */
  nested: seedId(10, 2),
  /** "Tone of voice", which the chat "Quarterly report" mentions. */
  mentioned: seedId(10, 3),
  /** "Projects", a folder of three notes. */
  folder: seedId(10, 4),
  encrypted: seedId(10, 8),
  sharedForReading: seedId(10, 9),
  sharedForWriting: seedId(10, 10),
  teamRoot: seedId(10, 11),
  /** "On-call rota", below the root of the team's tree. */
  inTeamTree: seedId(10, 12),
  /** "Company handbook": the app offers to edit it, and the portal refuses. */
  organization: seedId(10, 13),
};

/**
 * One string fills both the summary and the content of "Salary review", while the title of that
 * note stays plain text.
 */
const ENVELOPE = '<PBKDF2>3q2+7wABAgMEBQYHCAkKCw==:AAECAwQFBgcICQoL:bm90IGEgcmVhbCBzZWNyZXQ=</PBKDF2>';

/**
 * The extra fields are spread last, so they would replace a common field of the same name.
 */
function note(entryId: string, title: string, summary: string, contentMarkdown: string, more: JsonRecord = {}) {
  return { entryId, title, summary, contentMarkdown, ...more };
}

/**
 * Three notes share this object. The spread in note() copies the link into each of them.
 */
const inFolder = { parentEntryId: DEMO_NOTES.folder };

/**
 * The order matters, since position sets both sortOrder and the time of the last change. Each
 * parent stands before its children: "Travel expenses" before "Mileage rates", "Projects" before
 * its three notes, and "Team space" before "On-call rota".
 */
const NOTES = [
  note(
    DEMO_NOTES.personal,
    'Travel expenses',
    'What is paid back, and how to claim it.',
    '# Travel expenses\n\nHand in receipts within 30 days.\n\n- Train: second class\n- Hotel: up to 140 € a night',
    { category: 'Work' },
  ),
  note(DEMO_NOTES.nested, 'Mileage rates', '', '0.30 € a kilometre by car, 0.20 € by bicycle.', {
    parentEntryId: DEMO_NOTES.personal,
    category: 'Work',
  }),
  note(DEMO_NOTES.mentioned, 'Tone of voice', 'How we write to customers.', 'Short sentences. No jargon.'),
  note(DEMO_NOTES.folder, 'Projects', '', '', { entryType: 'folder' }),
  note(seedId(10, 5), 'Release checklist', 'Before every release.', '1. Changelog\n2. Tag\n3. Tell support', inFolder),
  note(seedId(10, 6), 'Website relaunch', 'Goals and dates.', 'Go live in the first week of May.', inFolder),
  note(seedId(10, 7), 'Office move', 'Who packs what.', 'The movers come on a Friday at eight.', inFolder),
  note(DEMO_NOTES.encrypted, 'Salary review', ENVELOPE, ENVELOPE),
  note(DEMO_NOTES.sharedForReading, 'Brand colours', 'Shared by Zoe.', 'Deep blue for text, coral for accents.', {
    isShared: true,
    sharePermission: 'read',
  }),
  note(DEMO_NOTES.sharedForWriting, 'Offsite agenda', 'Planned with Zoe.', '- Monday: review\n- Tuesday: a walk', {
    isShared: true,
    sharePermission: 'write',
  }),
  note(DEMO_NOTES.teamRoot, 'Team space', 'Shared with the whole team.', 'Everybody edits the notes below this one.', {
    tags: ['team_shared_root'],
  }),
  note(DEMO_NOTES.inTeamTree, 'On-call rota', 'Who answers at night.', 'Even weeks: Ada. Odd weeks: Zoe.', {
    parentEntryId: DEMO_NOTES.teamRoot,
  }),
  note(DEMO_NOTES.organization, 'Company handbook', 'Rules for everybody.', 'Core hours are from ten to three.', {
    libraryScope: 'organization',
    organizationRoot: true,
  }),
];

export function seedNotes(data: AccountData): void {
  for (const [sortOrder, entry] of NOTES.entries()) {
    // The first note was changed 1 day ago and the thirteenth 13 days ago, so sorting by newest
    // change gives the same order as sortOrder. All were created 60 days ago; with more than 60
    // notes, the last would seem changed before they were created.
    const times = { createdAt: minutesAgoIso(60 * DAY), updatedAt: minutesAgoIso((sortOrder + 1) * DAY) };
    // The spread makes a new object for each call, so the entries in NOTES never receive a sort
    // order or times themselves.
    data.records.knowledge.set(entry.entryId, { ...entry, sortOrder, ...times });
  }
}
