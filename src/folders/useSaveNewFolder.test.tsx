import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { useSaveNewFolder } from './useSaveNewFolder';

test('a save whose answer got lost is repeated for the same folder, and the next save makes another one', async () => {
  let stored: unknown = { timezone: 'Europe/Berlin' };
  const sent = scriptPortal(({ method, body }) => {
    if (method === 'POST') stored = body;
    if (sent.length === 2) throw new TypeError('Failed to fetch');
    return jsonAnswer(stored);
  });
  const { result } = renderHook(useSaveNewFolder);
  const save = (name: string) => act(() => result.current(name));

  await expect(save('Trips')).rejects.toThrow('Failed to fetch');
  await save('Journeys');
  expect(stored).toMatchObject({ dialogFolders: [{ name: 'Journeys' }] });
  await save('Taxes');
  expect(stored).toMatchObject({ dialogFolders: [{ name: 'Journeys' }, { name: 'Taxes' }] });
});
