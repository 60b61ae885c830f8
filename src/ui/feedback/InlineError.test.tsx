import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { InlineError } from './InlineError';

test('an error that quotes a long prompt shows its start and its end', () => {
  renderWithProviders(<InlineError message={`Refused: "${'tea '.repeat(500)}" Reason: no quota`} />);
  expect(screen.getByRole('alert').textContent).toMatch(/^Refused: .{250,300} Reason: no quota$/);
});
