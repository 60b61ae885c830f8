import { useState } from 'react';

/** A set of folder or section ids that starts empty. */
export function useIdSet<Id extends string>() {
  const [ids, setIds] = useState<ReadonlySet<Id>>(new Set());
  const toggle = (id: Id) =>
    setIds((current) => {
      const next = new Set(current);
      if (!next.delete(id)) next.add(id);
      return next;
    });
  const add = (id: Id) => setIds((current) => new Set(current).add(id));
  return { ids, toggle, add };
}
