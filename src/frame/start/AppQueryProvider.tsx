import { focusManager, QueryClientProvider } from '@tanstack/react-query';
import { useEffect, type ReactNode } from 'react';
import { queryClient } from '@/api/queryClient';
import { appState } from '@/platform/appState/appState';

export function AppQueryProvider({ children }: { children: ReactNode }) {
  // By itself the cache watches a page's visibility, and would never notice that a phone's app is back.
  useEffect(() => {
    focusManager.setEventListener((setFocused) => appState.subscribe((status) => setFocused(status !== 'background')));
  }, []);
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>;
}
