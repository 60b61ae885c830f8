import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useAppStore } from '@/state/useAppStore';
import { usePrivacyMode } from './usePrivacyMode';

const restart = () => useAppStore.setState(useAppStore.getInitialState());

it('keeps "Privacy first" through a restart, until another mode is chosen', async () => {
  const { result } = renderHook(usePrivacyMode);
  act(() => result.current.onSelect('privacy-first'));
  act(restart);
  const next = renderHook(usePrivacyMode).result;
  await waitFor(() => expect(next.current.selected).toBe('privacy-first'));

  act(() => next.current.onSelect('quality-optimized'));
  renderHook(usePrivacyMode);
  await act(async () => {});
  expect(next.current.selected).toBe('quality-optimized');
});
