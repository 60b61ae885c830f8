import { expect, test } from 'vitest';
import { halveText } from './halveText';

test.each([
  {
    name: 'a line',
    text: 'First line\nSecond line\n\nThird line',
    halves: ['First line\nSecond line', '\nThird line'],
  },
  { name: 'a word', text: 'First line\nAll the rest is one', halves: ['First line\nAll the ', 'rest is one'] },
  { name: 'a Chinese clause', text: '你好，世界。你好，世界。', halves: ['你好，世界。你好，', '世界。'] },
  { name: 'a part of an endless word', text: 'abcdef ', halves: ['abc', 'def '] },
])('a text is cut after $name', ({ text, halves }) => expect(halveText(text)).toEqual(halves));
