import { expect, it } from 'vitest';
import { createChatFolder } from '@/core/conversations/list/folders';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { filterFoldersByName } from './folderSelection';
import { groupInstalledPlugins, togglePluginSelection } from './pluginSelection';
import { buildUploadMetadata } from './uploadMetadata';

const BLIND = { ...AutoModelVirtual, id: 'blind' };

it.each([
  ['notes.txt', AutoModelVirtual, 'direct', { processing_mode: 'secure' }],
  ['pdf', AutoModelVirtual, 'direct', { processing_mode: 'secure' }],
  ['a.png', AutoModelVirtual, undefined, { processing_mode: 'secure' }],
  ['a.png', AutoModelVirtual, 'secure', { processing_mode: 'secure', quick_analysis: true }],
  ['a.png', AutoModelVirtual, 'direct', { processing_mode: 'direct' }],
  ['a.png', BLIND, 'direct', { processing_mode: 'secure' }],
  ['a.png', null, 'secure', { processing_mode: 'secure' }],
  ['a.PDF', BLIND, undefined, { processing_mode: 'direct' }],
  ['a.docx', AutoModelVirtual, 'secure', { processing_mode: 'secure' }],
  ['a.docx', AutoModelVirtual, 'unheard of', { processing_mode: 'secure' }],
])('chooses how %s is processed (case %#)', (filename, selectedModel, imageProcessingMode, expected) =>
  expect(buildUploadMetadata(filename, { selectedModel, imageProcessingMode })).toStrictEqual(expected),
);

it('groups the installed plugins in the order of the catalog', () => {
  const groups = groupInstalledPlugins([
    { id: 'gone', category: 'core', isInstalled: false },
    { id: 'a', category: 'tools' },
    { id: 'b', category: '' },
    { id: 'c', category: 'core' },
    { id: 'd', category: 'tools' },
  ]);
  expect(groups.map(({ title, plugins }) => [title, ...plugins.map(({ id }) => id)])).toEqual([
    ['Tools', 'a', 'd'],
    ['Other', 'b'],
    ['Core', 'c'],
  ]);
});

it.each([
  ['b', ['a', 'b']],
  ['a', []],
])('makes the choice manual when plugin %s is touched', (id, selectedIds) =>
  expect(togglePluginSelection({ selectionMode: 'off', selectedIds: ['a'] }, id)).toEqual({
    selectionMode: 'manual',
    selectedIds,
  }),
);

it.each([
  [' WORK ', ['Work', 'Homework']],
  ['nguyen', ['Nguyễn 2024']],
  ['2024', ['Nguyễn 2024', '２０２４']],
  ['احمد', ['أحمد']],
])('%j finds folders by any part of their name, whatever the accents and the keyboard', (search, found) => {
  const folders = ['Work', 'Homework', 'Nguyễn 2024', '２０２４', 'أحمد'].map((name) => createChatFolder(name, name));
  expect(filterFoldersByName(folders, search).map(({ name }) => name)).toEqual(found);
});
