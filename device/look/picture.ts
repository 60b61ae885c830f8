import { mkdirSync, writeFileSync } from 'node:fs';
import { expect } from '@jest/globals';
import { act, screen } from '@testing-library/react-native';
import { queryClient } from '@/api/queryClient';
import { layers, layOut } from '../layout/arrange';
import { control, host, phone } from '../support/host';
import { settle, until } from '../support/phone';

const FOLDER = '.cache/look';

/** Opening the settings would apply the account's language. */
export const useAccountInThisLanguage = () =>
  control.patchSettings({ preferredLanguage: phone.language.slice(0, 2), simplifiedChatView: false });

/** Saves `.cache/look/<name>.<system>-<window>.png`, once everything on the screen has been read and stands still. */
export async function picture(name: string): Promise<void> {
  await settle();
  await until(() => expect(queryClient.isFetching()).toBe(0));
  await settle();
  layOut();
  mkdirSync(FOLDER, { recursive: true });
  writeFileSync(`${FOLDER}/${name}.${phone.name}.png`, await host.paint(layers, phone));
}

/** Closes every menu, dialog and sheet. */
export async function closeLayers(): Promise<void> {
  for (;;) {
    const close = screen.container
      .queryAll(({ type, props }) => type === 'Modal' || (props.role === 'dialog' && props.onAccessibilityEscape))
      .map(({ props }) => props.onRequestClose ?? props.onAccessibilityEscape)
      .at(-1);
    if (!close) return;
    await act(() => close());
    await settle();
  }
}
