import { expect, test } from 'vitest';
import { readOneTimeCode, validateEmail, validateRegistration } from './formRules';

const keyName = (key: string) => key.slice(key.lastIndexOf('.') + 1);

test.each([
  [' ada@example.org ', undefined],
  ['a@b.c', undefined],
  ['   ', 'emailRequired'],
  ['ada@example', 'emailInvalid'],
  ['ada@example.', 'emailInvalid'],
  ['ada@.org', 'emailInvalid'],
  ['@example.org', 'emailInvalid'],
  ['a@b@example.org', 'emailInvalid'],
  ['ada l@example.org', 'emailInvalid'],
])('the address "%s" gives %s', (email, message) => {
  expect(validateEmail(email, keyName)).toBe(message);
});

test.each([
  ['', 'passwordRequired'],
  ['elevenchars', 'passwordMinLength'],
  [' '.repeat(12), undefined],
])('the new password "%s" gives %s', (password, message) => {
  expect(validateRegistration({ email: '', firstName: '', lastName: '', password }, keyName).password).toBe(message);
});

test('of a pasted code, the first six digits are kept', () => {
  expect(readOneTimeCode('G-12 34-5x678')).toBe('123456');
});
