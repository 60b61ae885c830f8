import type { Account } from '../auth/Accounts.ts';
import { seedId } from './ids.ts';

export const DEMO_PASSWORD = 'correct-horse-battery';
export const ONE_TIME_CODE = '123456';

/** The demo account, with data for every screen. */
export const DEMO = { email: 'ada@example.org', password: DEMO_PASSWORD, firstName: 'Ada', lastName: 'Lindqvist' };

/** Dark, German and with chats of her own: shows that nothing is carried over at a change of user. */
export const SECOND_USER = {
  email: 'zoe@example.org',
  password: DEMO_PASSWORD,
  firstName: 'Zoë',
  lastName: 'Ångström',
};

const PEOPLE: Omit<Account, 'id'>[] = [
  { email: DEMO.email, firstName: DEMO.firstName, lastName: DEMO.lastName },
  { email: SECOND_USER.email, firstName: SECOND_USER.firstName, lastName: SECOND_USER.lastName },
  { email: 'otp@example.org', firstName: 'Otto', lastName: 'Pereira', hurdle: 'one-time-code' },
  { email: 'new@example.org', firstName: 'Nele', lastName: 'Winter', hurdle: 'unverified' },
  { email: 'lost@example.org', firstName: 'Lou', lastName: 'Stern', hurdle: 'recovery' },
  { email: 'grace@acme.example', firstName: 'Grace', lastName: 'Okafor' },
  { email: 'hank@globex.example', firstName: 'Hank', lastName: 'Moreau' },
];

export const BUILT_IN_ACCOUNTS: Account[] = PEOPLE.map((person, index) => ({ id: seedId(1, index + 1), ...person }));

export const ORGANISATIONS = [
  {
    name: 'acme',
    display_name: 'Acme',
    email_domains: ['acme.example'],
    identity_provider: 'acme-id',
    identity_provider_name: 'Acme ID',
  },
  { name: 'globex', display_name: 'Globex', email_domains: ['globex.example'] },
];
