import { expect, it } from 'vitest';
import {
  extractFieldEncryptedPayload,
  FIELD_ENCRYPTION_ENVELOPE_REGEX,
  isFieldEncryptedFormat,
  wrapFieldEncryptedPayload as wrap,
} from './fieldEnvelope';

it.each([
  [`before ${wrap('abc')} after`, 'abc'],
  [wrap('first') + wrap('second'), 'first'],
  [wrap(''), ''],
  [wrap(wrap('inner')), '<PBKDF2>inner'],
  [wrap('abc\n'), null],
  [wrap('abc\u2028'), null],
  [`<PBKDF2>open\r\n${wrap('closed')}`, 'closed'],
  ['</PBKDF2><PBKDF2>', null],
  ['', null],
])('%j holds the payload %j, as the pattern says', (text, payload) => {
  expect(extractFieldEncryptedPayload(text)).toBe(payload);
  expect(isFieldEncryptedFormat(text)).toBe(payload !== null);
  expect(FIELD_ENCRYPTION_ENVELOPE_REGEX.exec(text)?.[1] ?? null).toBe(payload);
});

it.each(['<PBKDF2>', '<PBKDF2>\n'])('reads a megabyte of %j in linear time', (piece) => {
  const text = `${piece.repeat(131_072)}\n</PBKDF2>`;
  const start = performance.now();
  expect(isFieldEncryptedFormat(text)).toBe(false);
  expect(performance.now() - start).toBeLessThan(2000);
});
