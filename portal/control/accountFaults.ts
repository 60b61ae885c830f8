/*
 * Holds faults by name, as data that `NAMED_FAULTS` merges with the other groups. Entries with
 * `rules` act on matching requests, while the two policy entries have none and take effect only
 * where code asks `Faults` for them.
 */
import type { FaultRule } from './FaultRule.ts';

/**
 * No method is named, so the rule matches whichever one is used, and without `times` it goes on
 * until switched off.
 */
const initiation = (status: number, body: unknown): FaultRule[] => [
  { path: '/api/mobile/delete-account/initiate', status, body },
];

/** Policies, and faults of the data export and the account deletion. */
export const accountFaults = {
  'policy-hides-all': { does: 'A policy hides every setting that it can' },
  'policy-locks-all': { does: 'A policy shows every setting and locks it' },
  'export-one-500': {
    does: 'The next read of a conversation answers 500',
    rules: [
      { method: 'GET', path: '/api/storage?type=dialog', times: 1, status: 500, body: { error: 'Storage is busy' } },
    ],
  },
  'export-cut': {
    does: 'Every read of a single document loses its connection',
    rules: ['dialog', 'multi-dialog', 'agent'].map((type) => ({
      method: 'GET',
      path: `/api/storage?type=${type}`,
      drop: true,
    })),
  },
  'deletion-rate-limit': {
    does: 'Account deletion has had too many attempts',
    rules: initiation(403, { error: 'Too many attempts', retryAfter: 3600 }),
  },
  'deletion-not-offered': { does: 'Account deletion is not offered', rules: initiation(403, { error: 'Forbidden' }) },
  'deletion-no-token': { does: 'Account deletion answers without a token', rules: initiation(200, {}) },
};
