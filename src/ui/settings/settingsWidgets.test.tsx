import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fakeSystemBrowser } from '@/platform/systemBrowser/systemBrowser.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { AppearanceSelector } from './AppearanceSelector';
import { SegmentedPills } from './SegmentedPills';
import { SettingsGroup } from './SettingsGroup';
import { SettingToggleRow } from './SettingToggleRow';
import { WebPortalNoticeView } from './WebPortalNoticeView';

test('hidden rows leave no divider, and only the switch of a row toggles', () => {
  const onValueChange = vi.fn();
  const row = (label: string) => <SettingToggleRow icon={null} label={label} value onValueChange={onValueChange} />;
  renderWithProviders(
    <SettingsGroup>
      {''}
      {row('Memory')}
      {null}
      {row('Sounds')}
    </SettingsGroup>,
  );
  expect(screen.getAllByTestId('settings-divider')).toHaveLength(1);

  fireEvent.click(screen.getByText('Memory'));
  fireEvent.click(screen.getByRole('switch', { name: 'Memory', checked: true }));
  expect(onValueChange.mock.calls).toEqual([[false]]);
});

test.each([
  { disabled: false, reported: [['low'], ['auto']] },
  { disabled: true, reported: [] },
])('choices report a press on the current option too (disabled: $disabled)', ({ disabled, reported }) => {
  const onSelect = vi.fn();
  renderWithProviders(
    <>
      <SegmentedPills options={[{ value: 'low', label: 'Low' }]} selected="low" {...{ onSelect, disabled }} />
      <AppearanceSelector mode="auto" {...{ onSelect, disabled }} />
    </>,
  );
  fireEvent.click(screen.getByRole('radio', { name: 'Low', checked: true }));
  fireEvent.click(screen.getByRole('button', { name: 'System', pressed: true }));
  expect(onSelect.mock.calls).toEqual(reported);
});

test('the portal notice opens nothing before its address is known, and its error goes once the browser opens', async () => {
  const open = () => fireEvent.click(screen.getByRole('button', { name: 'Open web portal' }));
  const { rerender } = renderWithProviders(<WebPortalNoticeView message="Keys" portal={null} />);
  open();
  rerender(<WebPortalNoticeView message="Keys" portal={{ host: 'a.example', url: 'https://a.example' }} />);

  fakeSystemBrowser.fails = true;
  open();
  expect((await screen.findByRole('alert')).textContent).toContain('Could not open the browser');

  fakeSystemBrowser.fails = false;
  open();
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  expect(fakeSystemBrowser.opened).toEqual(['https://a.example']);
});
