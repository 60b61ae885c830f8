import { expect, test } from 'vitest';
import { deviceKeyPrefixes } from './deviceKeys';
import { keyValueStore } from './keyValueStore.web';

test('after the data was cleared a tab puts back its entries as the other tabs have left them', async () => {
  const keyOf = (id: string) => `${deviceKeyPrefixes.composerDraft}${id}` as const;
  for (const id of ['kept', 'rewritten', 'sent']) await keyValueStore.set(keyOf(id), 'old');
  function changeInOtherTab(id: string, newValue: string | null) {
    if (newValue === null) localStorage.removeItem(keyOf(id));
    else localStorage.setItem(keyOf(id), newValue);
    dispatchEvent(new StorageEvent('storage', { key: keyOf(id), newValue }));
  }
  changeInOtherTab('rewritten', 'new');
  changeInOtherTab('sent', null);

  localStorage.clear();
  dispatchEvent(new StorageEvent('storage', { key: keyOf('kept'), newValue: null }));
  const texts = await Promise.all(['kept', 'rewritten', 'sent'].map((id) => keyValueStore.get(keyOf(id))));
  expect(texts).toEqual(['old', 'new', null]);
});
