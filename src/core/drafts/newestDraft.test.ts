import { expect, test } from 'vitest';
import type { Conversation } from '@/core/conversations/types';
import { draftFingerprint } from './draftContent';
import { EMPTY_DRAFT, needsParking, newestDraft, type DeviceDraft } from './newestDraft';

const content = (text: string) => ({ ...EMPTY_DRAFT, text });

/** A draft with this text. The portal last held `parked`, and the device knows these `versions` of it. */
function onDevice(text: string, parked?: string, versions: string[] = ['v1']): DeviceDraft {
  if (parked === undefined) return content(text);
  return { ...content(text), versions, parked: draftFingerprint(content(parked)) };
}

const parkedIn = (version: string, text: string) =>
  ({
    title: '',
    messages: [],
    metadata: { is_draft: true },
    draft: { updated_at: version, prompt_text: text },
  }) as unknown as Conversation;
const sent = { messages: [{ role: 'user', content: 'Hi' }], metadata: {} } as unknown as Conversation;
const sentButMarked = { ...parkedIn('v1', 'Hi'), messages: sent.messages };
const sentBeforeItsDraftLoaded = { ...parkedIn('v1', 'Bye'), messages: sent.messages };

const UNTOUCHED = onDevice('Hi', 'Hi');
const TYPED_ON = onDevice('Hi there', 'Hi');
const ERASED = onDevice('', 'Hi');

test.each<[string, DeviceDraft, Conversation | undefined, string, boolean]>([
  ['a draft from another device', onDevice(''), parkedIn('v1', 'Hi'), 'Hi', false],
  ['one that loads while the user types', onDevice('abc'), parkedIn('v1', 'Hi'), 'Hi\n\nabc', true],
  ['the version that the text began from', TYPED_ON, parkedIn('v1', 'Hi'), 'Hi there', true],
  ['the version that was emptied here', ERASED, parkedIn('v1', 'Hi'), '', true],
  ["another device's version of an untouched text", UNTOUCHED, parkedIn('v2', 'Bye'), 'Bye', false],
  [
    "another device's version of a text that was changed here, too",
    TYPED_ON,
    parkedIn('v2', 'Bye'),
    'Bye\n\nHi there',
    true,
  ],
  ["another device's version of a text that was emptied here", ERASED, parkedIn('v2', 'Bye'), 'Bye', false],
  ['a text that another device has gone on with', onDevice('Hi', 'H'), parkedIn('v2', 'Hi there'), 'Hi there', false],
  ['the same text in another version', TYPED_ON, parkedIn('v2', 'Hi there'), 'Hi there', false],
  ['an old write that arrived late', onDevice('Hi', 'Hi', ['v1', 'v2']), parkedIn('v1', 'H'), 'Hi', true],
  ['a draft that another device has sent', UNTOUCHED, sent, '', false],
  ['one that it has sent while the user typed on', TYPED_ON, sent, 'Hi there', true],
  ['a message whose draft state never ended', onDevice(''), sentButMarked, '', true],
  ['a draft into which a message went before it had loaded', onDevice(''), sentBeforeItsDraftLoaded, 'Bye', true],
  ['a deleted draft', UNTOUCHED, undefined, 'Hi', false],
  ['a deleted draft that was changed here', TYPED_ON, undefined, 'Hi there', true],
])('the newest text after a read of %s', (_case, device, stored, text, isDue) => {
  const draft = newestDraft(device, stored);
  expect([draft.text, needsParking(draft)]).toEqual([text, isDue]);
  // A second read of the same changes nothing.
  expect(newestDraft(draft, stored).text).toBe(text);
});
