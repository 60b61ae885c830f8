import { expect, test } from '@jest/globals';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createElement, useState } from 'react';
import { AppThemeProvider } from '@/theme/AppThemeProvider';
import { AppSwitch } from '@/ui/inputs/AppSwitch';

function Setting() {
  const [isSaving, setIsSaving] = useState(false);
  const onValueChange = () => setIsSaving(true);
  return createElement(AppSwitch, { accessibilityLabel: 'Beta', value: false, disabled: isSaving, onValueChange });
}

test('a switch stays where it was put while that is saved', async () => {
  await render(createElement(AppThemeProvider, null, createElement(Setting)));
  await fireEvent(screen.getByLabelText('Beta'), 'change', { nativeEvent: { value: true } });
  const { on, value } = screen.getByLabelText('Beta').props;
  expect(on ?? value).toBe(true);
});
