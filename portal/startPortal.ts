import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import type { PortalControl } from './control/createControl.ts';
import { createPortalHandler } from './createPortalHandler.ts';
import { listenLocally, type Listener } from './http/listenLocally.ts';
import { loadCertificate } from './http/loadCertificate.ts';
import { createWebFiles } from './http/webFiles.ts';
import type { PortalSettings } from './Portal.ts';

export type PortalOptions = PortalSettings & {
  /** 0 or absent: a free port. A taken one: the next. */
  port?: number;
  /** The exported web app, served beside the API so that both have one origin. */
  webDir?: string;
  /** Also listen on a second, HTTPS port: the app speaks nothing else to an organisation's portal. */
  https?: boolean;
};

export type RunningPortal = {
  url: string;
  port: number;
  httpsUrl?: string;
  close(): Promise<void>;
  /** Cuts open connections and refuses new ones. State and running answers are kept. */
  pause(): Promise<void>;
  resume(): Promise<void>;
  control: PortalControl;
};

export async function startPortal(options: PortalOptions = {}): Promise<RunningPortal> {
  const { handle, control, addresses, close } = createPortalHandler(options);
  const serveWebFile = createWebFiles(options.webDir);
  const onRequest = (request: IncomingMessage, response: ServerResponse) => {
    if (!handle(request, response)) void serveWebFile(request, response);
  };

  const certificate = options.https ? await loadCertificate(options.dataDir) : undefined;
  const plain = await listenLocally(createServer(onRequest), options.port ?? 0);
  const listeners: Listener[] = [plain];
  addresses.http = `http://localhost:${plain.port}`;
  if (options.port && plain.port !== options.port) {
    options.log?.(`Port ${options.port} is taken, using ${plain.port}.`);
  }
  if (certificate) {
    // With a fixed port, the HTTPS port is fixed too, so that a session at an organisation's portal outlives a restart.
    const wantedPort = options.port ? plain.port + 1 : 0;
    const secure = await listenLocally(createSecureServer(certificate, onRequest), wantedPort);
    listeners.push(secure);
    addresses.https = `https://localhost:${secure.port}`;
  }

  return {
    url: addresses.http,
    port: plain.port,
    httpsUrl: addresses.https,
    control,
    async close() {
      close();
      await Promise.all(listeners.map((listener) => listener.close()));
    },
    async pause() {
      await Promise.all(listeners.map((listener) => listener.pause()));
    },
    async resume() {
      for (const listener of listeners) listener.resume();
    },
  };
}
