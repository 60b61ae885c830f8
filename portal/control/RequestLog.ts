import type { IncomingHttpHeaders, ServerResponse } from 'node:http';
import { toJson } from '../toJson.ts';
import type { JsonRecord } from '../values.ts';
import { matchesRequest } from './Faults.ts';

const MAX_REQUESTS = 1000;
const SECRET_FIELD = /password|token$|^code$|code_verifier|otpCode/i;

export type SeenRequest = {
  method: string;
  /** With the query. */
  path: string;
  /** Tells the public address from the organisations' one. */
  origin: string;
  headers: IncomingHttpHeaders;
  /** Empty without a JSON or form body. Passwords and tokens are cut to their first characters. */
  body: JsonRecord;
  /** Set once the exchange is over, if an answer was begun. */
  status?: number;
};

export type RequestFilter = { method?: string; path?: string };

// The body is kept as text: the parsed one may become a stored document and change later.
type Entry = Omit<SeenRequest, 'body'> & { bodyJson: string };

type Arrival = Pick<SeenRequest, 'headers' | 'body'> & { url: URL };

export class RequestLog {
  #entries: Entry[] = [];

  note(method: string, { url, headers, body }: Arrival, response: ServerResponse): void {
    const fields = Object.entries(body).map(([name, value]) => [name, SECRET_FIELD.test(name) ? cut(value) : value]);
    const entry: Entry = {
      method,
      path: url.pathname + url.search,
      origin: url.origin,
      headers: { ...headers, authorization: headers.authorization?.replace(/\S+$/, cut), cookie: undefined },
      bodyJson: toJson(Object.fromEntries(fields)),
    };
    response.once('close', () => {
      if (response.headersSent) entry.status = response.statusCode;
    });
    this.#entries.push(entry);
    if (this.#entries.length > MAX_REQUESTS) this.#entries.shift();
  }

  list(filter: RequestFilter = {}): SeenRequest[] {
    return this.#entries
      .filter(({ method, path, origin }) => matchesRequest(filter, method, new URL(path, origin)))
      .map(({ bodyJson, ...request }) => ({ ...request, body: JSON.parse(bodyJson) }));
  }

  clear(): void {
    this.#entries = [];
  }
}

function cut(secret: unknown): string {
  const text = String(secret);
  return `${text.slice(0, Math.min(8, Math.floor(text.length / 5)))}…`;
}
