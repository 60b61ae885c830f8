import { defineFake } from '@/platform/fakes';
import type { AppState, AppStatus } from './appState';

const listeners = new Set<(status: AppStatus) => void>();

export const fakeAppState = defineFake(() => ({
  status: 'active' as AppStatus,
  change(status: AppStatus) {
    this.status = status;
    for (const listener of Array.from(listeners)) listener(status);
  },
}));

export const appState: AppState = {
  current: () => fakeAppState.status,
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
