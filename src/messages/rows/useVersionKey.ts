import { useState } from 'react';

/**
 * A React key that changes when a row moves on to another version of its answer. A placeholder has no node id, so
 * the key stays the same when the stored answer replaces it.
 */
export function useVersionKey(nodeId: string | undefined): number {
  const [version, setVersion] = useState({ nodeId, key: 0 });
  if (version.nodeId !== nodeId) setVersion({ nodeId, key: version.nodeId ? version.key + 1 : version.key });
  return version.key;
}
