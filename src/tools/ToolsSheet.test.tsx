import { afterEach, expect, test, vi } from 'vitest';
import { resolveToolAccessFromSettings } from '@/core/tools/toolAccess';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { forgetMissedFailures, useMissedFailures } from '@/ui/missedFailures';
import { ToolsSheet } from './ToolsSheet';
import type { ToolAccessController } from './useToolAccess';

afterEach(forgetMissedFailures);

test.each([
  ['closed', false, ['Storage is busy']],
  ['open', true, []],
])('a refused change is reported elsewhere while the sheet is %s', (_, visible, reported) => {
  const clearPersistError = vi.fn();
  const controller: ToolAccessController = {
    toolAccess: resolveToolAccessFromSettings({}),
    webToolToggles: { webSearch: true, webGet: true },
    persistError: null,
    clearPersistError,
    setMode: async () => {},
    setPin: async () => {},
    setWebToolEnabled: async () => {},
  };
  const sheet = (persistError: string | null) => (
    <ToolsSheet visible={visible} plugins={[]} controller={{ ...controller, persistError }} onClose={() => {}} />
  );
  const { rerender } = renderWithProviders(sheet(null));
  rerender(sheet('Storage is busy'));
  expect(useMissedFailures.getState().failures.map(({ why }) => why)).toEqual(reported);
  expect(clearPersistError).toHaveBeenCalledTimes(reported.length);
});
