import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { PopupMenu } from './PopupMenu';

const items = [
  { id: 'share', title: 'Share', disabled: true },
  { id: 'pin', title: 'Pin' },
];

test('a choice is reported once, after the menu has gone and given the focus back', async () => {
  const reports: unknown[] = [];
  const onPress = vi.fn();
  const onSelect = (id: string) => reports.push([id, screen.queryByRole('menu'), document.activeElement]);
  renderWithProviders(<PopupMenu trigger="longPress" accessibilityLabel="Chat" {...{ items, onSelect, onPress }} />);
  const row = screen.getByRole('button', { name: 'Chat' });
  row.focus();

  fireEvent.contextMenu(row);
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Share' }));
  fireEvent.click(screen.getByRole('menuitem', { name: 'Pin' }));
  fireEvent.contextMenu(row);
  fireEvent.keyDown(await screen.findByRole('menu'), { key: 'Escape' });

  expect(screen.queryByRole('menu')).toBeNull();
  expect(reports).toEqual([['pin', null, row]]);
  expect(onPress).not.toHaveBeenCalled();
});

test('the arrow keys pass over an item that is disabled', async () => {
  const withInfo = [{ id: 'info', title: 'Info' }, ...items];
  renderWithProviders(<PopupMenu accessibilityLabel="Chat" items={withInfo} onSelect={vi.fn()} />);
  fireEvent.click(screen.getByRole('button', { name: 'Chat' }));
  fireEvent.keyDown(await screen.findByRole('menuitem', { name: 'Info' }), { key: 'ArrowDown' });
  expect(document.activeElement).toBe(screen.getByRole('menuitem', { name: 'Pin' }));
});
