import { useAction } from '@/ui/useAction';

/**
 * For a refresh that the user asks for. `refreshing` leaves out the reads that start by themselves: an iPhone moves the
 * page by the height of its `RefreshControl` whenever that begins to turn.
 */
export function useRefreshByUser(onRefresh: () => Promise<unknown>) {
  // Each list says for itself that it couldn't be read.
  const { run, busy } = useAction(onRefresh, String, { mayFailUnseen: true });
  return { refreshing: busy, onRefresh: () => run() };
}
