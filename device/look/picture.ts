import { mkdirSync, writeFileSync } from 'node:fs';
import { expect } from '@jest/globals';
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
