import { expect, test } from 'vitest';
import { createAnswerReader } from './createAnswerReader';

const text = (value: string) => ({ type: 'text', text: value });
const image = (runId: string) => ({ type: 'media', mediaType: 'image', runId });

test.each([
  ['assistant', '<think>Hm</think>Yes', [text('Yes')]],
  ['assistant', '<think>Still open', []],
  ['assistant', 'Here [MEDIA:image: 7 ] it is', [text('Here '), image('7'), text(' it is')]],
  ['assistant', '[MEDIA:image:1] \n [MEDIA:image:2]', [image('1'), image('2')]],
  ['assistant', '[MEDIA:Image:1] [MEDIA:image:]', [text('[MEDIA:Image:1] [MEDIA:image:]')]],
  ['system', '<think>Hm</think>[MEDIA:image:1]', [text('<think>Hm</think>[MEDIA:image:1]')]],
])('what a message of the %s shows of %j', (role, raw, parts) => {
  expect(createAnswerReader()(raw, { role, isStreaming: false }).parts).toEqual(parts);
});
