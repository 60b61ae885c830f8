import { expect, test } from 'vitest';
import { extensionOf, truncateFilenameMiddle } from './fileNames';

test.each([
  [' Report.PDF ', 'pdf'],
  ['https://a.example/b.png?x=1.2#c', 'png'],
  ['.env', ''],
  ['file.', ''],
])('the extension of %j is %j', (name, extension) => {
  expect(extensionOf(name)).toBe(extension);
});

test.each([
  ['quarterly-report-ab1.pdf', 12, 'quarter….pdf'],
  ['.environment', 6, '.envi…'],
  ['a.longextension', 6, 'a.lon…'],
  ['short.pdf', 9, 'short.pdf'],
  ['short.pdf', 1, 'short.pdf'],
])('%s within %i is %s', (name, maxLength, shortened) => {
  expect(truncateFilenameMiddle(name, maxLength)).toBe(shortened);
});
