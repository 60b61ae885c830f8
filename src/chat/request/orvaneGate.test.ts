import { expect, it } from 'vitest';
import { emptyOrvanePreviewMetadata } from '@/core/settings/orvaneResults';
import type { EncryptionMode } from '@/core/settings/types';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { runOrvaneGate, withOrvaneResult } from './orvaneGate';

const CONFIG = { orvane: { enabled: true, autoDetectBiases: false } };
const ENTITY = { text: 'a@b.de', replacementId: 'E1', type: 'email', source: 'pattern' };
const FOUND = { entities: [{ ...ENTITY, offset: 3 }], metadata: { entitiesDetected: 5 } };
const refusal = () => new Response(null, { status: 500 });
const record = (fields: object) => expect.objectContaining(fields);

it.each<[string, EncryptionMode, unknown, object]>([
  [
    'attaches a find',
    'auto',
    FOUND,
    { action: 'send', metadata: record({ encrypted: true, entities: [ENTITY], entitiesDetected: 5 }) },
  ],
  ['attaches nothing without one', 'auto', {}, { action: 'send' }],
  ['sends after a failure', 'auto', refusal(), { action: 'send' }],
  [
    'shows an empty result',
    'preview',
    {},
    { action: 'preview', checkFailed: false, metadata: record({ encrypted: false, entitiesDetected: 0 }) },
  ],
  [
    'owns up to a failure',
    'preview',
    refusal(),
    { action: 'preview', checkFailed: true, metadata: record({ entities: [] }) },
  ],
  [
    'owns up to an unreadable answer',
    'preview',
    { entities: 3 },
    { action: 'preview', checkFailed: true, metadata: record({ entities: [] }) },
  ],
])('%s in %s mode', async (_name, mode, answer, outcome) => {
  const sent = stubEndpoints({ 'POST /api/orvane/encrypt': () => answer });
  expect(await runOrvaneGate(' Hi ', mode, CONFIG)).toEqual(outcome);
  expect(sent.map(({ body }) => body)).toEqual([{ text: 'Hi', options: { detect_pii: true, detect_biases: false } }]);
});

it('asks nobody when the portal or the chat has the check off', async () => {
  const sent = stubEndpoints({});
  expect([await runOrvaneGate('Hi', 'preview', {}), await runOrvaneGate('Hi', 'off', CONFIG)]).toEqual([
    { action: 'send' },
    { action: 'send' },
  ]);
  expect(sent).toEqual([]);
});

it('takes the result of the old text off an edited message', () => {
  const orvaneMetadata = { ...emptyOrvanePreviewMetadata(), entities: [ENTITY] };
  const edited = { role: 'user' as const, content: 'Write to me', orvaneMetadata };
  expect(withOrvaneResult(edited, undefined, 'Write to a@b.de')).not.toHaveProperty('orvaneMetadata');
  expect(withOrvaneResult(edited, undefined, 'Write to me').orvaneMetadata).toBe(orvaneMetadata);
});
