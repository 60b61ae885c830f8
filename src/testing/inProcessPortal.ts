import { EventEmitter } from 'node:events';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { onTestFinished, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { saveSession } from '@/api/session/tokenStore';
import { createPortalHandler, type PortalHandler } from '../../portal/createPortalHandler.ts';

/** One request on its way. Call `deliver` to hand it to the portal, at most once. */
export type Exchange = { method: string; path: string; body: string; deliver: () => Promise<Response> };

export const connectionLost = () => new TypeError('Failed to fetch');

/** What the portal uses of Node's response, over a web stream. */
class StreamedResponse extends EventEmitter {
  readonly started = Promise.withResolvers<Response>();
  readonly #headers = new Headers();
  #body!: ReadableStreamDefaultController<Uint8Array>;
  readonly #stream = new ReadableStream<Uint8Array>({
    start: (controller) => void (this.#body = controller),
    cancel: () => this.destroy(),
  });
  statusCode = 0;
  headersSent = false;
  destroyed = false;

  setHeader = (name: string, value: string) => this.#headers.set(name, value);
  flushHeaders = () => undefined;
  write = (text: string) => this.destroyed || this.#body.enqueue(Buffer.from(text));

  writeHead(status: number, headers: Record<string, string> = {}): this {
    Object.entries(headers).forEach(([name, value]) => this.setHeader(name, value));
    [this.statusCode, this.headersSent] = [status, true];
    this.started.resolve(new Response(status === 204 ? null : this.#stream, { status, headers: this.#headers }));
    return this;
  }

  end(text?: string): void {
    if (text) this.write(text);
    if (!this.destroyed) this.#body.close();
    this.destroy();
  }

  cut(): void {
    if (!this.destroyed) this.#body.error(connectionLost());
    this.started.reject(connectionLost());
    this.destroy();
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    this.emit('close');
  }
}

function deliver(portal: PortalHandler, url: URL, init: RequestInit, response: StreamedResponse): Promise<Response> {
  const request = Object.assign(typeof init.body === 'string' ? [Buffer.from(init.body)] : [], {
    method: init.method,
    url: url.pathname + url.search,
    headers: { ...Object.fromEntries(new Headers(init.headers)), host: url.host },
    socket: { remoteAddress: '::1' },
  });
  portal.handle(request as unknown as IncomingMessage, response as unknown as ServerResponse);
  return response.started.promise;
}

/**
 * The local portal without sockets and on a fake clock, signed in: a test can let minutes pass in milliseconds.
 * `network.carry` decides what becomes of each request, and `network.setOffline` also cuts the open streams.
 */
export async function inProcessPortal() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'] });
  const portal = createPortalHandler({ seed: 'empty', pace: 'natural' });
  const open = new Set<StreamedResponse>();
  let isOffline = false;
  const network = {
    carry: (exchange: Exchange) => exchange.deliver(),
    setOffline: (offline: boolean) => {
      isOffline = offline;
      if (offline) open.forEach((response) => response.cut());
    },
  };

  vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
    init.signal?.throwIfAborted();
    if (isOffline) throw connectionLost();
    const url = new URL(address);
    const aborted = new Promise<never>((_, reject) =>
      init.signal?.addEventListener('abort', () => reject(init.signal?.reason)),
    );
    const answer = network.carry({
      method: init.method ?? 'GET',
      path: url.pathname + url.search,
      body: typeof init.body === 'string' ? init.body : '',
      deliver() {
        const response = new StreamedResponse();
        open.add(response.once('close', () => open.delete(response)));
        return deliver(portal, url, init, response);
      },
    });
    return Promise.race([answer, aborted]);
  });
  onTestFinished(() => {
    portal.close();
    queryClient.clear();
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  portal.addresses.http = 'http://localhost:1';
  portal.control.setTokenLifetime(86_400);
  await saveSession({ instanceDomain: portal.addresses.http, clientId: null, tokens: portal.control.issueTokens() });
  return { control: portal.control, network };
}
