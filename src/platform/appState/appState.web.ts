import type { AppState, AppStatus } from './appState';

const current = (): AppStatus => (document.visibilityState === 'hidden' ? 'background' : 'active');

// A reload or a closed tab hides the page first, so "background" is the last chance to save.
export const appState: AppState = {
  current,
  subscribe(listener) {
    const onChange = () => listener(current());
    document.addEventListener('visibilitychange', onChange);
    return () => document.removeEventListener('visibilitychange', onChange);
  },
};
