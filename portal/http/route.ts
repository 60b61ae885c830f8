import type { IncomingHttpHeaders } from 'node:http';
import type { Account } from '../auth/Accounts.ts';
import { sessionExpired } from '../auth/Sessions.ts';
import type { Portal } from '../Portal.ts';
import type { AccountData } from '../storage/AccountData.ts';
import type { JsonRecord } from '../values.ts';
import { Refusal, type Reply } from './reply.ts';

export type Call = {
  portal: Portal;
  /** The address as the caller wrote it, with scheme, host and query. */
  url: URL;
  /** The value of the path's `:id` segment, decoded. */
  id: string;
  headers: IncomingHttpHeaders;
  /** The fields of a JSON or form-encoded body; empty without one. */
  body: JsonRecord;
  bytes: Buffer<ArrayBuffer>;
};

export type SignedInCall = Call & { account: Account; data: AccountData };

type Handler<C> = (call: C) => Reply | Promise<Reply>;
export type Route = { method: string; pattern: RegExp; handle: Handler<Call> };

/** A route that needs no token. */
export function openRoute(method: string, path: string, handle: Handler<Call>): Route {
  const pattern = new RegExp(`^${path.replaceAll('.', '\\.').replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`);
  return { method, pattern, handle };
}

export function route(method: string, path: string, handle: Handler<SignedInCall>): Route {
  return openRoute(method, path, (call) => {
    const { sessions, accounts, faults } = call.portal;
    if (faults.take('unauthorized-once')) throw new Refusal(401, 'Unauthorized');
    if (faults.take('session-expired')) throw sessionExpired();
    const account = accounts.get(sessions.authenticate(call.headers.authorization));
    if (!account) throw new Refusal(401, 'Unauthorized');
    return handle({ ...call, account, data: accounts.dataOf(account) });
  });
}

export function requireText(record: JsonRecord, field: string): string {
  const value = record[field];
  if (typeof value !== 'string' || value.trim() === '') throw new Refusal(400, `"${field}" must be a non-empty text`);
  return value;
}

export function requireOneOf<T>(record: JsonRecord, field: string, allowed: readonly T[]): T {
  const value = allowed.find((candidate) => candidate === record[field]);
  if (value === undefined) {
    throw new Refusal(400, `"${field}" must be ${allowed.map((choice) => JSON.stringify(choice)).join(' or ')}`);
  }
  return value;
}
