import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { PrimaryButton } from './PrimaryButton';

test.each([
  { state: {}, presses: 1 },
  { state: { loading: true }, presses: 0 },
  { state: { disabled: true }, presses: 0 },
])('a button with $state keeps its label and takes $presses presses', ({ state, presses }) => {
  const onPress = vi.fn();
  renderWithProviders(
    <PrimaryButton {...state} onPress={onPress}>
      Save
    </PrimaryButton>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  expect(onPress).toHaveBeenCalledTimes(presses);
});
