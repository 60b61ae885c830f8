import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { MentionItem } from '@/core/mentions/types';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { IconFile, IconRobot, IconStar } from '@/ui/icons';
import { MentionChipsRow } from './MentionChipsRow';

const mention = (namespace: string, icon: string) => ({ id: 'm1', title: 'Plan', namespace, icon }) as MentionItem;
const outlineIn = (view: Element) => [...view.querySelectorAll('path')].map((path) => path.getAttribute('d'));

test.each([
  ['agents', 'IconStar', IconStar],
  ['agents', '', IconRobot],
  ['media', 'IconVideo', IconFile],
  ['media', 'constructor', IconFile],
  ['unknown', '', IconFile],
])('a mention of %s with the icon %j shows its glyph', (namespace, icon, Glyph) => {
  const { container } = renderWithProviders(<MentionChipsRow mentions={[mention(namespace, icon)]} />);
  expect(outlineIn(container)).toEqual(outlineIn(renderWithProviders(<Glyph />).container));
});

test('a chip can be removed by its name', () => {
  const onRemove = vi.fn();
  renderWithProviders(<MentionChipsRow mentions={[mention('agents', '')]} onRemove={onRemove} />);
  fireEvent.click(screen.getByRole('button', { name: 'Remove mention Plan' }));
  expect(onRemove).toHaveBeenCalledWith('m1');
});
