import { asText, textsIn } from '@/core/values/narrow';
import { groupsMatch } from '@/library/policy/policyLevels';
import { type Maybe } from '@/library/values/records';
import type { DataSourceRecord } from './dataSourceRecord';

/** A source that lists nobody is open to everybody. */
export function isSourceAccessibleToUser(
  source: Pick<DataSourceRecord, 'allowedGroups' | 'allowedUsers'>,
  user: Maybe<{ userId?: string; groups?: readonly string[] }>,
): boolean {
  const [allowedUsers, allowedGroups] = [textsIn(source.allowedUsers), textsIn(source.allowedGroups)];
  if (allowedUsers.length === 0 && allowedGroups.length === 0) return true;

  const userId = asText(user?.userId)?.toLowerCase();
  return (
    allowedUsers.some((allowed) => allowed.toLowerCase() === userId) ||
    textsIn(user?.groups).some((group) => allowedGroups.some((allowed) => groupsMatch(allowed, group)))
  );
}
