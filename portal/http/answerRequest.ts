import type { IncomingMessage, ServerResponse } from 'node:http';
import { TLSSocket } from 'node:tls';
import { faultReply } from '../control/Faults.ts';
import type { Portal } from '../Portal.ts';
import { EventStream } from './EventStream.ts';
import { isFromThisMachine, isLocalOrigin } from './isFromThisMachine.ts';
import { readBody } from './readBody.ts';
import { NO_CONTENT, Refusal, type Reply, type WholeReply } from './reply.ts';
import type { Call, Route } from './route.ts';

// On every answer, faults included: without them a browser reports a lost network.
const COMMON_HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, Accept, x-user-data-export',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE, OPTIONS',
  'Access-Control-Expose-Headers': 'X-Session-Expired, Retry-After, Content-Type',
  'Cache-Control': 'no-store',
  'X-Content-Type-Options': 'nosniff',
};

/** Handles one request: checks the caller, reads and logs it, applies a fault if one is due, routes and answers. */
export async function answerRequest(
  portal: Portal,
  routes: Route[],
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  for (const [name, value] of Object.entries(COMMON_HEADERS)) response.setHeader(name, value);
  const { method = 'GET', headers } = request;
  try {
    if (!isFromThisMachine(request)) throw new Refusal(403, 'The local portal serves this machine only');
    // Any page in the user's browser can call this machine, and the demo's password is no secret.
    if (/^\/(api|test)\//.test(request.url ?? '') && headers.origin !== undefined && !isLocalOrigin(headers.origin)) {
      throw new Refusal(403, 'Not for pages of other sites');
    }
    if (method === 'OPTIONS') return send(response, NO_CONTENT);

    const scheme = request.socket instanceof TLSSocket ? 'https' : 'http';
    const url = new URL(request.url ?? '/', `${scheme}://${headers.host}`);
    const call = { portal, url, headers, ...(await readBody(request)) };

    const isControl = url.pathname.startsWith('/test/');
    if (!isControl) portal.requests.note(method, call, response);
    const fault = isControl ? undefined : portal.faults.takeRule(method, url);
    if (fault?.delayMs) await portal.wait(fault.delayMs);
    if (fault?.drop) return dropConnection(response);

    const reply = (fault && faultReply(fault)) ?? (await dispatch(routes, method, call));
    if ('stream' in reply) await reply.stream(new EventStream(response, fault?.cutAfterEvents));
    else send(response, reply);
  } catch (error) {
    if (response.destroyed) return;
    const isRefusal = error instanceof Refusal;
    if (!isRefusal) portal.log(`${method} ${request.url?.split('?')[0]} failed: ${String(error)}`);
    if (response.headersSent) response.destroy();
    else send(response, (isRefusal ? error : new Refusal(500, 'The local portal failed')).reply);
  }
}

function dispatch(routes: Route[], method: string, call: Omit<Call, 'id'>): Reply | Promise<Reply> {
  for (const route of routes) {
    const match = route.method === method ? route.pattern.exec(call.url.pathname) : null;
    if (match) return route.handle({ ...call, id: decodeSegment(match.groups?.id ?? '') });
  }
  throw new Refusal(404, `The local portal has no ${method} ${call.url.pathname}`);
}

function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    throw new Refusal(400, 'The path is not percent-encoded properly');
  }
}

function send(response: ServerResponse, { status, headers, body }: WholeReply): void {
  response.writeHead(status, headers).end(body);
}

// A browser silently repeats a request whose kept-alive connection just closes, which would use up
// the fault unseen. After an unreadable answer it doesn't, and the app sees the same network error.
function dropConnection(response: ServerResponse): void {
  response.socket?.end('HTTP/1.1 200 OK\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n');
}
