import { once } from 'node:events';
import type { Server, Socket } from 'node:net';

const PORTS_TO_TRY = 50;

export type Listener = { port: number; pause(): Promise<void>; resume(): void; close(): Promise<void> };

export async function listenLocally(server: Server, wantedPort: number): Promise<Listener> {
  const sockets = new Set<Socket>();
  let isPaused = false;
  // A paused portal keeps its port and turns callers away: a freed port could go to another test meanwhile.
  server.on('connection', (socket) => {
    sockets.add(socket);
    socket.once('close', () => sockets.delete(socket));
    if (isPaused) socket.destroy();
  });

  async function pause() {
    isPaused = true;
    await Promise.all([...sockets].map((socket) => new Promise((closed) => socket.once('close', closed).destroy())));
  }

  return {
    port: await listenFrom(server, wantedPort),
    pause,
    resume() {
      isPaused = false;
    },
    async close() {
      await Promise.all([new Promise((closed) => server.close(closed)), pause()]);
    },
  };
}

async function listenFrom(server: Server, firstPort: number): Promise<number> {
  for (let port = firstPort; ; port += 1) {
    try {
      await once(server.listen(port, '127.0.0.1'), 'listening');
      const address = server.address();
      return typeof address === 'object' && address ? address.port : port;
    } catch (error) {
      const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE';
      if (!isTaken || port >= firstPort + PORTS_TO_TRY) throw error;
    }
  }
}
