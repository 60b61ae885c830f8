/*
 * A browser's first script holds what leads to the composer, and the second one everything else. The second is asked for
 * as soon as the first runs, and comes while that is still building the screen.
 */
import { queryOptions } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fromNetwork } from '@/core/portal/networkErrors';

const load = () => fromNetwork(import('./lazyBundle'));

export const loadChatLists = async () => (await load()).chatLists();
export const loadSettings = async () => (await load()).settings();
export const loadStudio = async () => (await load()).studio();
export const loadWorkspace = async () => (await load()).workspace();

/** As a query it is tried again like every failed read, also by itself once the connection is back. */
export const chatPartsQuery = queryOptions({
  queryKey: queryKeys.lazyBundle,
  queryFn: async () => (await load()).chatParts(),
  staleTime: Infinity,
  gcTime: Infinity,
});

/** Only fetches. The chat's parts are evaluated once its screen stands, and a failure is shown by whoever needs them. */
export function fetchSections(): void {
  load().catch(() => undefined);
}
