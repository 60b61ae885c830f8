import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { BottomSheetShell } from './BottomSheetShell';
import { SheetHeader } from './SheetHeader';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const settle = () => act(() => void vi.advanceTimersByTime(1000));
const shownSheet = () => screen.queryByRole('dialog', { name: 'Models' });

function openSheet() {
  const onClose = vi.fn();
  const sheet = (visible: boolean) => (
    <BottomSheetShell visible={visible} onClose={onClose}>
      <SheetHeader mode="root" title="Models" />
    </BottomSheetShell>
  );
  const { rerender, unmount } = renderWithProviders(sheet(true));
  return { onClose, unmount, setVisible: (visible: boolean) => rerender(sheet(visible)) };
}

type Sheet = ReturnType<typeof openSheet>;

test.each<[string, (sheet: Sheet) => unknown]>([
  ['its owner', ({ setVisible }) => setVisible(false)],
  ['the backdrop', () => fireEvent.click(screen.getByLabelText('Close sheet backdrop'))],
  ['Escape', () => fireEvent.keyDown(document.body, { key: 'Escape' })],
])('closed by %s, a sheet reports once for each presentation, when it has gone', (_, close) => {
  const sheet = openSheet();
  for (const presentation of [1, 2]) {
    sheet.setVisible(true);
    settle();
    expect(shownSheet()).not.toBeNull();

    close(sheet);
    expect(sheet.onClose).toHaveBeenCalledTimes(presentation - 1);
    settle();
    sheet.setVisible(false);
    settle();
    expect(shownSheet()).toBeNull();
    expect(sheet.onClose).toHaveBeenCalledTimes(presentation);
  }
});

test.each<[string, (sheet: Sheet) => void]>([
  ['closed', ({ setVisible }) => setVisible(false)],
  ['unmounted', ({ unmount }) => unmount()],
])('%s within the first frame, a sheet never opens and reports nothing', (_, callOff) => {
  const sheet = openSheet();
  callOff(sheet);
  settle();
  expect(shownSheet()).toBeNull();
  expect(sheet.onClose).not.toHaveBeenCalled();
});

test('opened again while it closes, a sheet comes back and its owner is not told to close it', () => {
  const sheet = openSheet();
  settle();
  sheet.setVisible(false);
  sheet.setVisible(true);
  settle();
  settle();
  expect(shownSheet()?.closest('[inert]')).toBeNull();
  expect(sheet.onClose).not.toHaveBeenCalled();
});

test('a sheet that goes with its owner leaves the page usable', () => {
  const sheet = openSheet();
  settle();
  expect(document.querySelector('[inert]')).not.toBeNull();
  sheet.unmount();
  expect(document.querySelector('[inert]')).toBeNull();
});

test('a sheet makes way for one that opens over it, and comes back as it was', () => {
  const sheets = (isChoosing: boolean) => (
    <>
      <BottomSheetShell visible onClose={vi.fn()}>
        <SheetHeader mode="root" title="Models" />
        <input />
      </BottomSheetShell>
      <BottomSheetShell visible={isChoosing} onClose={vi.fn()} />
    </>
  );
  const { rerender } = renderWithProviders(sheets(false));
  settle();
  const models = screen.getByRole('dialog', { name: 'Models' });
  fireEvent.change(models.querySelector('input')!, { target: { value: 'GPT' } });

  rerender(sheets(true));
  settle();
  expect(models.style.transform).toBe('translateY(100%)');
  rerender(sheets(false));
  settle();
  expect(models.style.transform).toBe('translateY(0px)');
  expect(models.querySelector('input')!.value).toBe('GPT');
});
