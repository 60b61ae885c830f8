import { expect, test } from 'vitest';
import { validateName } from './validateName';

const check = (text: string) => validateName(text, 'First name', (key, { name }) => `${name} ${key.split('.').pop()}`);

test.each(["O'Neil-Zoë", 'Ann\tMarie', 'AZaz', '李明', 'ユーキ', '--', '\u{323B0}', '\u{33479}'])(
  'accepts %s',
  (name) => {
    expect(check(name)).toBeUndefined();
  },
);

test.each([
  ['nameRequired', ['', ' \u3000\uFEFF']],
  ['nameTooShort', [' A ', '李']],
  [
    'nameInvalidChars',
    ['O’Neil', 'Jr.', 'R2', 'A@', 'A[', 'Rene\u0301', 'राम', 'ア・イ', 'A\uD800', '\u{3347A}', '😀'],
  ],
])('says %s', (problem, names) => {
  expect(names.map(check)).toEqual(names.map(() => `First name ${problem}`));
});
