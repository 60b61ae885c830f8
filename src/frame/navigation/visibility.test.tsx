import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { i18n } from '@/i18n/i18n';
import { useMissedFailures } from '@/ui/missedFailures';
import { useAction } from '@/ui/useAction';
import { ScreenVisibility } from './visibility';

const router = vi.hoisted(() => ({ isFocused: true }));
vi.mock('expo-router', () => ({ default: { useIsFocused: () => router.isFocused } }));
vi.mock('expo-router/drawer', () => ({ default: {} }));

test('a screen that was left is not rendered again, not even when the language is set anew; its failures show elsewhere', async () => {
  const answer = Promise.withResolvers<void>();
  let renders = 0;
  let save = () => undefined as void;
  function Settings() {
    renders += 1;
    save = useAction(() => answer.promise, 'common.ui.connectionLost').run;
    return null;
  }
  const screen = <Settings />;
  const { rerender } = render(<ScreenVisibility>{screen}</ScreenVisibility>);

  router.isFocused = false;
  rerender(<ScreenVisibility>{screen}</ScreenVisibility>);
  await act(() => i18n.changeLanguage(i18n.language));
  expect(renders).toBe(1);

  act(save);
  await act(async () => answer.reject(new Error('Locked')));
  expect(useMissedFailures.getState().failures).toMatchObject([{ why: 'Locked' }]);
});
