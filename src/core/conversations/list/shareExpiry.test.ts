import { expect, it, onTestFinished, vi } from 'vitest';
import { resolveShareExpiryDate } from './shareExpiry';

it.each([
  ['day1', '2026-03-29T16:30:00.000Z'],
  ['day7', '2026-04-04T16:30:00.000Z'],
  ['indefinite', undefined],
] as const)('%s keeps the clock time across the change to summer time', (expiry, end) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  onTestFinished(() => void vi.unstubAllEnvs());
  expect(resolveShareExpiryDate(expiry, new Date('2026-03-28T18:30:00+01:00'))?.toISOString()).toBe(end);
});
