import { expect, test } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { LongText } from './LongText';

test('only a line that runs the other way than its text has a direction of its own', () => {
  const text = 'שלום!\nReact או Vue?\n- Best regards!\n050 123';
  const { container } = renderWithProviders(<LongText>{text}</LongText>);
  expect([...container.querySelectorAll('[dir=ltr]')].map((line) => line.textContent)).toEqual([
    'Best regards!\n',
    '050 123',
  ]);
  expect(container.textContent).toBe(text);
});
