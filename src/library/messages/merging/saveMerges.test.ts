import { expect, it } from 'vitest';
import { linearDialog } from '@/core/dialog/dialogs.fixtures';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import { answer, user } from '@/core/messages/messages.fixtures';
import { mergeConflictConversationMessages } from './conflictMerge';
import { mergeGeneratedMediaRefsIntoMessages, messagesHaveGeneratedMediaRefChanges } from './generatedMediaRefs';

it('adds each unknown message once after a conflict, telling models and times apart', () => {
  const by = (id: string, timestamp = 't') => answer('a', { model: { id, name: 'Name' }, timestamp });
  const merged = mergeConflictConversationMessages([by('1'), by('1')], [by('1'), by('2'), by('2'), by('1', 'later')]);
  expect(merged).toEqual([by('1'), by('1'), by('2'), by('1', 'later')]);
});

it('takes generated media by node id, and never clears any', () => {
  const target = [user('q', { responses: [answer('a', { nodeId: 'A', generatedImages: ['own'] })] }), answer('no id')];
  const source = [
    answer('', { nodeId: ' A ', generatedImages: [], generatedFiles: ['file'] }),
    answer('', { generatedFiles: ['x'] }),
  ];
  const merged = mergeGeneratedMediaRefsIntoMessages(target, source);
  expect(merged[0]?.responses).toEqual([
    answer('a', { nodeId: 'A', generatedImages: ['own'], generatedFiles: ['file'] }),
  ]);
  expect(merged[1]).toBe(target[1]);
  expect(messagesHaveGeneratedMediaRefChanges(target, merged)).toBe(true);
});

it('sees a change at the end of a very long chat, and none in a plain copy', () => {
  const chat = flattenRawDialogToMessages(linearDialog(20_000));
  const merged = mergeGeneratedMediaRefsIntoMessages(chat, [answer('', { nodeId: 'n19999', generatedSpeech: ['s'] })]);
  expect(messagesHaveGeneratedMediaRefChanges(chat.slice(0, 1), merged.slice(0, 1))).toBe(true);
  expect(messagesHaveGeneratedMediaRefChanges(chat, mergeGeneratedMediaRefsIntoMessages(chat, []))).toBe(false);
});
