import { findEntry, pathToRoot, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { asList, asRecord, type UnknownRecord } from '@/core/values/narrow';
import { asBoolean, type Maybe } from '@/library/values/records';

/** Who may do one thing in the organisation's library. The members of both lists are passed on uninspected. */
export type OrgAclRule = Readonly<{ allAuthenticated: boolean; users: readonly unknown[]; groups: readonly unknown[] }>;

/** A list that doesn't inherit applies to its entry and to the inheriting entries below it. */
export type OrgAcl = Readonly<{ inherit: boolean; read: OrgAclRule; write: OrgAclRule }>;

type Entries = readonly KnowledgebaseEntry[];

const NOBODY = Object.freeze([]);
const OPEN_RULE: OrgAclRule = Object.freeze({ allAuthenticated: true, users: NOBODY, groups: NOBODY });

export const DEFAULT_ORG_ACL: OrgAcl = Object.freeze({ inherit: true, read: OPEN_RULE, write: OPEN_RULE });

export function normalizeOrgAclRule(rule?: unknown, allAuthenticatedByDefault = true): OrgAclRule {
  const { allAuthenticated, users, groups } = asRecord(rule) ?? {};
  return {
    allAuthenticated: asBoolean(allAuthenticated) ?? allAuthenticatedByDefault,
    users: asList(users),
    groups: asList(groups),
  };
}

function normalizeOrgAcl({ inherit, read, write }: UnknownRecord): OrgAcl {
  return { inherit: Boolean(inherit ?? true), read: normalizeOrgAclRule(read), write: normalizeOrgAclRule(write) };
}

function ancestors(parentId: Maybe<string>, entries: Entries): KnowledgebaseEntry[] {
  return parentId ? pathToRoot(findEntry(entries, parentId), entries) : [];
}

/** The list in force below a parent: the first on the way up that doesn't inherit, else the topmost. */
export function resolveEffectiveOrgAcl(parentId: Maybe<string>, entries: Entries): OrgAcl {
  const lists = ancestors(parentId, entries).flatMap(({ orgAcl }) => (orgAcl ? [normalizeOrgAcl(orgAcl)] : []));
  return lists.find(({ inherit }) => !inherit) ?? lists.at(-1) ?? DEFAULT_ORG_ACL;
}

/** The first entry on the way up from the parent whose list doesn't inherit. */
export function findOrgAclBoundaryEntry(parentId: Maybe<string>, entries: Entries): KnowledgebaseEntry | null {
  return ancestors(parentId, entries).find(({ orgAcl }) => orgAcl?.inherit === false) ?? null;
}
