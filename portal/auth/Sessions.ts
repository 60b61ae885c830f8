// A token is `<secret>.<session id>`; only hashes of tokens are kept. A refresh replaces the refresh token.
// The replaced one stays good for some seconds, for a page that was reloaded before the new one reached it.
// Access tokens stay good until they run out, so that requests already on their way survive a refresh.
import { randomUUID } from 'node:crypto';
import { Refusal } from '../http/reply.ts';
import type { Collection, DataFolder } from '../storage/DataFolder.ts';
import { isRecord } from '../values.ts';
import type { Account } from './Accounts.ts';
import { randomSecret, sha256 } from './secrets.ts';

const DEFAULT_ACCESS_SECONDS = 300;
const REFRESH_SECONDS = 30 * 24 * 60 * 60;
const REPLACED_REFRESH_SECONDS = 10;

export type TokenAnswer = {
  access_token: string;
  refresh_token: string;
  id_token: string;
  expires_in: number;
  refresh_expires_in: number;
};

type Grant = { hash: string; expiresAt: number };
type Session = {
  id: string;
  accountId: string;
  access: Grant[];
  refresh: Grant;
  replacedRefreshes?: Grant[];
  ended?: boolean;
};

function isSession(value: unknown): value is Session {
  return (
    isRecord(value) &&
    typeof value.id === 'string' &&
    typeof value.accountId === 'string' &&
    isRecord(value.refresh) &&
    Array.isArray(value.access) &&
    value.access.every(isRecord)
  );
}

export function sessionExpired(): Refusal {
  return new Refusal(401, 'Session expired', {}, { 'X-Session-Expired': '1' });
}

export class Sessions {
  accessSeconds = DEFAULT_ACCESS_SECONDS;
  readonly #sessions: Collection<Session>;

  constructor(folder: DataFolder) {
    this.#sessions = folder.collection('sessions', isSession);
    for (const session of this.#sessions.all()) {
      if (session.refresh.expiresAt < Date.now()) this.#sessions.delete(session.id);
    }
  }

  /** Starts a session, or with `sessionId` gives that one new tokens. */
  issue(account: Account, sessionId: string = randomUUID()): TokenAnswer {
    const accessToken = `${randomSecret()}.${sessionId}`;
    const refreshToken = `${randomSecret()}.${sessionId}`;
    const before = this.#sessions.get(sessionId);
    const replaced = before && { ...before.refresh, expiresAt: Date.now() + REPLACED_REFRESH_SECONDS * 1000 };
    this.#sessions.set(sessionId, {
      id: sessionId,
      accountId: account.id,
      access: [...stillGood(before?.access), grantFor(accessToken, this.accessSeconds)],
      refresh: grantFor(refreshToken, REFRESH_SECONDS),
      replacedRefreshes: [...stillGood(before?.replacedRefreshes), ...(replaced ? [replaced] : [])],
    });
    return {
      access_token: accessToken,
      refresh_token: refreshToken,
      id_token: idTokenFor(account),
      expires_in: this.accessSeconds,
      refresh_expires_in: REFRESH_SECONDS,
    };
  }

  /** The id of the account behind an Authorization header. */
  authenticate(authorization: string | undefined): string {
    const token = /^Bearer (.+)$/.exec(authorization ?? '')?.[1] ?? '';
    const session = this.#sessionOf(token);
    if (session?.ended) throw sessionExpired();
    if (!session?.access.some((grant) => admits(grant, token))) throw new Refusal(401, 'Unauthorized');
    return session.accountId;
  }

  findByRefreshToken(token: string): { id: string; accountId: string } | undefined {
    const session = this.#sessionOf(token);
    if (!session || session.ended) return undefined;
    const grants = [session.refresh, ...(session.replacedRefreshes ?? [])];
    return grants.some((grant) => admits(grant, token)) ? session : undefined;
  }

  expireAccessTokens(): void {
    for (const session of this.#sessions.all()) this.#sessions.set(session.id, { ...session, access: [] });
  }

  /** Ends the account's sessions, or everybody's. */
  end(account?: Account): void {
    for (const session of this.#sessions.all()) {
      if (!account || session.accountId === account.id) this.#sessions.set(session.id, { ...session, ended: true });
    }
  }

  clear(): void {
    this.accessSeconds = DEFAULT_ACCESS_SECONDS;
    this.#sessions.clear();
  }

  #sessionOf(token: string): Session | undefined {
    return this.#sessions.get(token.split('.')[1] ?? '');
  }
}

function grantFor(token: string, seconds: number): Grant {
  return { hash: sha256(token), expiresAt: Date.now() + seconds * 1000 };
}

function stillGood(grants: Grant[] = []): Grant[] {
  return grants.filter(({ expiresAt }) => expiresAt > Date.now());
}

function admits(grant: Grant, token: string): boolean {
  return grant.expiresAt > Date.now() && grant.hash === sha256(token);
}

function idTokenFor({ id, email, firstName, lastName }: Account): string {
  const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');
  const claims = {
    sub: id,
    given_name: firstName,
    family_name: lastName,
    name: `${firstName} ${lastName}`.trim(),
    preferred_username: email,
    email,
  };
  return `${encode({ alg: 'none', typ: 'JWT' })}.${encode(claims)}.unsigned`;
}
