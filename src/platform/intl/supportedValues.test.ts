import { expect, test, vi } from 'vitest';
import { getTimezoneList } from '@/core/time/timezones';

test('a phone lists its time zones without building a date formatter for each', async () => {
  const DateTimeFormat = vi.fn(Intl.DateTimeFormat);
  vi.stubGlobal('Intl', { DateTimeFormat });
  await import('./supportedValues.ts');
  expect(getTimezoneList()).toEqual(expect.arrayContaining(['America/Nuuk', 'Asia/Kolkata', 'Europe/Berlin', 'UTC']));
  expect(DateTimeFormat).not.toHaveBeenCalled();
});
