import { expect, it } from 'vitest';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  canPermanentlyDeleteKnowledgebaseEntry,
  canTrashKnowledgebaseEntry,
  isKnowledgebaseEncryptionEligibleScope,
  isOwnedUnencryptedPersonalKnowledgebaseEntry,
} from './entryRights';
import { DEFAULT_ORG_ACL, findOrgAclBoundaryEntry, normalizeOrgAclRule, resolveEffectiveOrgAcl } from './orgAcl';

const RULES = Object.entries({
  trash: canTrashKnowledgebaseEntry,
  delete: canPermanentlyDeleteKnowledgebaseEntry,
  encrypt: isKnowledgebaseEncryptionEligibleScope,
  plain: isOwnedUnencryptedPersonalKnowledgebaseEntry,
});

it.each<[Partial<KnowledgebaseEntry> | null, string]>([
  [{}, 'trash delete encrypt plain'],
  [{ title: '<PBKDF2>' }, 'trash delete encrypt'],
  [{ isShared: true }, 'encrypt'],
  [{ isShared: true, sharePermission: 'write' }, 'trash'],
  [{ isShared: true, sharePermission: 'delete', libraryScope: 'organization' }, 'trash delete'],
  [{ libraryScope: 'organization' }, ''],
  [{ organizationRoot: true }, 'encrypt'],
  [null, 'encrypt'],
])('%j: %s', (fields, holding) => {
  const entry = fields && { entryId: 'note', ...fields };
  expect(RULES.flatMap(([name, rule]) => (rule(entry) ? [name] : [])).join(' ')).toBe(holding);
});

const NO_LIST = 'no list';

it.each([
  // `inherit` of parent, grandparent and root; whose list is in force; the boundary
  [[true, true, true], '2', undefined],
  [[true, false, true], '1', '1'],
  [[false, false, true], '0', '0'],
  [[undefined, null, NO_LIST], '1', undefined],
  [[0, false, true], '0', '1'],
  [[NO_LIST, NO_LIST, NO_LIST], undefined, undefined],
])('finds the access list above %j, also when the root points back at the parent', (inherits, owner, boundary) => {
  for (const parentOfRoot of [undefined, '0']) {
    const entries = inherits.map((inherit, index) => ({
      entryId: String(index),
      parentEntryId: index === 2 ? parentOfRoot : String(index + 1),
      orgAcl: inherit === NO_LIST ? undefined : { inherit, read: { groups: [String(index)] } },
    }));
    expect(resolveEffectiveOrgAcl('0', entries).read.groups[0]).toBe(owner);
    expect(findOrgAclBoundaryEntry('0', entries)?.entryId).toBe(boundary);
    expect(resolveEffectiveOrgAcl(null, entries)).toBe(DEFAULT_ORG_ACL);
  }
});

it('fills in what a rule lacks or holds in the wrong type', () => {
  const rule = { allAuthenticated: 'no', users: 'ada', groups: ['sales'] };
  expect(normalizeOrgAclRule(rule)).toEqual({ allAuthenticated: true, users: [], groups: ['sales'] });
  expect(normalizeOrgAclRule(undefined, false).allAuthenticated).toBe(false);
});
