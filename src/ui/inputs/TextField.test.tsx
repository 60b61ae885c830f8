import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { lightTheme } from '@/theme/appTheme';
import { inputBorderColor, inputFocusRingStyle } from './inputTokens';
import { TextField } from './TextField';

test.each([
  { error: 'Too short', description: 'Too short', invalid: 'true' },
  { error: '', description: 'Your full name', invalid: 'false' },
])('with the error "$error" a field is described as "$description"', ({ error, description, invalid }) => {
  renderWithProviders(<TextField label="Name" helpText="Your full name" error={error} />);
  expect(screen.getByRole('textbox', { name: 'Name', description }).getAttribute('aria-invalid')).toBe(invalid);
});

test('an error outranks the focus, and a disabled field shows none', () => {
  const { input } = lightTheme.colors;
  expect(inputBorderColor(lightTheme, { focused: true })).toBe(input.borderFocused);
  expect(inputBorderColor(lightTheme, { focused: true, invalid: true })).toBe(input.borderError);
  expect(inputBorderColor(lightTheme, { focused: true, disabled: true })).toBe(input.border);
});

test.each([
  [{}, 15],
  [{ shape: 'pill' }, 999],
  [{ shape: 'pill', radius: 20 }, 23],
] as const)('the focus ring of %o runs parallel to its corners', (state, radius) => {
  expect(inputFocusRingStyle(lightTheme, state).borderRadius).toBe(radius);
});
