import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { anyDialog } from '@/core/dialog/dialogs.fixtures';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import { answer, contents, placeholder, streaming, user } from '@/core/messages/messages.fixtures';
import { messageHasText } from '@/core/messages/messageText';
import { reconcileUiPlaceholderWithPollTail } from './ephemeralMetadata';
import { mergePreservedUiMessages } from './mergePreservedUiMessages';
import { mergeServerRefreshWithLocalMessages } from './mergeServerRefreshWithLocalMessages';
import { sanitizePollMergedMessages } from './turnOrder';

const first = user('q1', { nodeId: 'Q1' });
const second = user('q2', { nodeId: 'Q2' });

it.each([
  ['refresh', mergeServerRefreshWithLocalMessages],
  ['poll', mergePreservedUiMessages],
])('a %s loses no message and repeats none, whichever side is ahead', (_name, merge) => {
  fc.assert(
    fc.property(anyDialog, fc.nat(6), fc.nat(6), fc.boolean(), (raw, serverLength, localLength, isWaiting) => {
      const path = flattenRawDialogToMessages(raw);
      const server = path.slice(0, serverLength);
      const local = [...structuredClone(path.slice(0, localLength)), ...(isWaiting ? [placeholder()] : [])];
      const before = structuredClone({ server, local });

      const merged = merge(server, local);
      expect(contents(merged.filter(messageHasText))).toEqual(
        contents(path.slice(0, Math.max(serverLength, localLength))),
      );
      expect({ server, local }).toEqual(before);
    }),
    { numRuns: 300 },
  );
});

describe('a refresh', () => {
  it("takes the server's copies and keeps what is only local", () => {
    const stored = answer('a1', { nodeId: 'A1' });
    const merged = mergeServerRefreshWithLocalMessages([first, stored], [first, answer('a1'), second, placeholder()]);
    expect(merged).toEqual([first, stored, second, placeholder()]);
  });

  it('holds back the answer that is being regenerated, and its placeholder keeps the place', () => {
    const server = [first, answer('old', { nodeId: 'N', metadata: { id: 'm' } }), second];
    const local = [first, answer('new', { nodeId: 'N', metadata: { regenerating: true } }), second];
    expect(mergeServerRefreshWithLocalMessages(server, local, { suppressServerNodeIds: ['N'] })).toEqual(local);
    expect(mergeServerRefreshWithLocalMessages(server, [], { suppressServerMetadataIds: ['m'] })).toEqual([
      first,
      second,
    ]);
  });
});

describe('a poll', () => {
  const shown = [first, answer('OK'), second, placeholder('key')];

  it("puts the new answer under the placeholder's key, also when it reads like the previous one", () => {
    const merged = mergePreservedUiMessages([first, answer('OK'), second, answer('OK')], shown);
    expect(merged).toEqual([first, answer('OK'), second, answer('OK', { metadata: { clientStableKey: 'key' } })]);
  });

  it.each([
    ['the new question', [first, answer('OK')]],
    ['an answer', [first, answer('OK'), second]],
  ])('that lacks %s leaves the placeholder waiting', (_case, poll) => {
    expect(mergePreservedUiMessages(poll, shown)).toEqual(shown);
  });

  it("replaces a growing answer with the server's copy", () => {
    expect(mergePreservedUiMessages([first, streaming('longer')], [first, streaming('long')])).toEqual([
      first,
      streaming('longer'),
    ]);
  });

  it('keeps follow-up suggestions, and flags an empty answer', () => {
    const metadata = { followUpSuggestions: ['More?'], followUpSuggestionStatus: 'ready' };
    const merged = mergePreservedUiMessages([answer('a'), second, answer('')], [answer('a', { metadata })]);
    expect(merged).toMatchObject([
      { metadata },
      second,
      { metadata: { isPlaceholder: true, isStreamingAssistant: true } },
    ]);
  });

  it('takes the live run fields from a shown answer with text', () => {
    const polled = answer('ab', {
      metadata: { isPlaceholder: true, toolActivity: ['old'], orchestrationPhase: 'old' },
    });
    const live = answer('a', { metadata: { toolActivity: ['new'], clientStableKey: 'key' } });
    expect(reconcileUiPlaceholderWithPollTail(live, polled).metadata).toStrictEqual(live.metadata);
  });
});

it.each([
  [
    [answer('a'), first],
    ['q1', 'a'],
  ],
  [
    [first, answer('a'), streaming('b'), second],
    ['q1', 'a', 'q2', 'b'],
  ],
  [
    [first, answer('a'), second],
    ['q1', 'a', 'q2'],
  ],
  [
    [first, user('q1', { nodeId: 'retry' }), answer('a'), answer('a')],
    ['q1', 'a'],
  ],
  [
    [first, user('q1', { nodeId: 'again', responses: [answer('a')] })],
    ['q1', 'q1'],
  ],
])('tidies a merged list, case %#', (messages, tidied) => {
  expect(contents(sanitizePollMergedMessages(messages))).toEqual(tidied);
});
