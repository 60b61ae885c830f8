import { expect, test } from 'vitest';
import { addMention } from './composerMentions';
import { createMention } from './createMention';
import { shouldOpenMentionSheetOnChange, stripMentionTrigger } from './mentionTrigger';

test.each([
  ['', '@', true],
  ['meet ', 'meet @', true],
  ['one\n', 'one\n@', true],
  ['a', 'a@', false],
  ['@', '@@', false],
  ['', 'pasted @', false],
  ['meet @x', 'meet @', false],
  ['met @', 'meet @', false],
])('typing from %j to %j opens the sheet: %s', (previous, next, opens) => {
  expect(shouldOpenMentionSheetOnChange(previous, next)).toBe(opens);
});

test.each([
  ['@', ''],
  ['meet @an', 'meet '],
  ['meet @ 5', 'meet @ 5'],
  ['a@b', 'a@b'],
])('a pick leaves %j as %j', (text, rest) => expect(stripMentionTrigger(text)).toBe(rest));

test('only the very same page or folder counts as already picked', () => {
  const page = (sourceId: string, entryId: string) => ({ sourceId, entryId, sourceType: 'notion', entryTitle: '' });
  const folder = (folderPath: string) => ({ sourceId: 'cloud', connectorId: 'cloud', folderPath });
  const distinct = [page('a', '1'), page('a', '2'), page('b', '1'), folder('x/Reports'), folder('y/Reports')];
  const picks = [...distinct, ...distinct].map((data) =>
    createMention({ namespace: 'files', title: 'Same title', icon: '', data }),
  );
  expect(picks.reduce(addMention, []).map(({ data }) => data)).toEqual(distinct);
});
