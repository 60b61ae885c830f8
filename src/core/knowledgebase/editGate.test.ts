import { expect, it } from 'vitest';
import { resolveEditorAccess, resolveKnowledgebaseEditGate } from './editGate';
import { readKnowledgebaseEntries, type KnowledgebaseEntry } from './knowledgebaseEntry';

const OTHERS: KnowledgebaseEntry[] = [
  { entryId: 'team', tags: ['team_shared_root'] },
  { entryId: 'in-team', parentEntryId: 'team' },
  { entryId: 'loop', parentEntryId: 'note' },
];

it.each<[Partial<KnowledgebaseEntry>, string | null, boolean]>([
  [{}, null, true],
  [{ title: '<PBKDF2>x</PBKDF2>', isShared: true, sharePermission: 'write' }, 'encrypted', false],
  [{ summary: 'before <PBKDF2>' }, 'encrypted', false],
  [{ contentMarkdown: '<PBKDF2>x\n' }, 'encrypted', false],
  [{ isShared: true, sharePermission: 'write' }, 'collaborative', false],
  [{ isShared: true, sharePermission: 'owner', libraryScope: 'organization' }, 'collaborative', false],
  [{ hasWritableShares: true }, 'collaborative', false],
  [{ tags: ['team_shared_root'] }, 'collaborative', false],
  [{ parentEntryId: 'in-team' }, 'collaborative', false],
  [{ parentEntryId: 'unlisted' }, null, true],
  [{ parentEntryId: 'loop' }, null, true],
  [{ isShared: true }, null, false],
  [{ isShared: true, sharePermission: 'read' }, null, false],
  [{ organizationRoot: true }, null, true],
])('%j has the reason %s; editable: %s', (fields, reason, isEditable) => {
  const entry = { entryId: 'note', ...fields };
  expect(resolveEditorAccess(entry, [...OTHERS, entry])).toEqual({ reason, isEditable });
});

it('locks a note that is not listed, without a reason', () => {
  expect(resolveKnowledgebaseEditGate(undefined, OTHERS)).toEqual({ reason: null, bannerMessage: null });
  expect(resolveEditorAccess(undefined, OTHERS).isEditable).toBe(false);
});

it('is not misled by fields of the wrong type', () => {
  const entries = readKnowledgebaseEntries([7, { entryId: 7 }, { entryId: 'a', title: 7, tags: 'team_shared_root' }]);
  expect(entries).toMatchObject([{ entryId: 'a', title: undefined }]);
  expect(resolveEditorAccess(entries[0], entries).isEditable).toBe(true);
});
