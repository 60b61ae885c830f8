import { expect, test } from 'vitest';
import { NIL_CONVERSATION_ID as NIL } from '@/core/streaming/applyStreamEvent';
import { resolveRestoreTarget } from './restoreTarget';

const on = { restoreLastConversationOnReload: true };
const primary = (primaryConversationId: string) => ({ session: { primaryConversationId } });

test.each([
  ['a', { ...on, ...primary('b') }, { id: 'a', source: 'local' }],
  ['gone', { ...on, ...primary('b'), selectedConversation: 'a' }, { id: 'b', source: 'primary' }],
  [null, { ...on, ...primary(NIL), selectedConversation: 'b' }, { id: 'b', source: 'primary' }],
  [NIL, { ...on, ...primary('gone') }, null],
  ['a', primary('b'), null],
])('with %s on the device and %j', (localSelectedId, settings, target) => {
  expect(resolveRestoreTarget({ indexIds: new Set(['a', 'b', NIL]), localSelectedId, settings })).toEqual(target);
});
