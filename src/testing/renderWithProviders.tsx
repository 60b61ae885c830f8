import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { render } from '@testing-library/react';
import type { ReactElement, ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { AppThemeProvider } from '@/theme/AppThemeProvider';
import { SheetHost } from '@/ui/sheets/SheetHost';

const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

function createTestQueryClient(): QueryClient {
  return new QueryClient({ defaultOptions: { queries: { retry: false, gcTime: Infinity } } });
}

/** What the root layout puts around every screen, short of the session. For `renderHook`'s `wrapper`. */
export function createProviders(queryClient = createTestQueryClient()) {
  return function Providers({ children }: { children: ReactNode }) {
    return (
      <SafeAreaInsetsContext value={NO_INSETS}>
        <AppThemeProvider>
          <QueryClientProvider client={queryClient}>
            <SheetHost>{children}</SheetHost>
          </QueryClientProvider>
        </AppThemeProvider>
      </SafeAreaInsetsContext>
    );
  };
}

/** Sheets and menus come up a moment after they are asked for: look for them with `findByRole`. */
export function renderWithProviders(ui: ReactElement, { queryClient = createTestQueryClient() } = {}) {
  return { ...render(ui, { wrapper: createProviders(queryClient) }), queryClient };
}
