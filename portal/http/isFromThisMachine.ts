import type { IncomingMessage } from 'node:http';

// 10.0.2.2 is what the Android emulator calls the machine it runs on.
const LOCAL_HOST = /^(localhost|127\.0\.0\.1|\[::1\]|10\.0\.2\.2)(:\d{1,5})?$/i;
const LOOPBACK_ADDRESS = /^(::1$|(::ffff:)?127\.)/;

/** The Host header counts too: a foreign site can point a name of its own at 127.0.0.1. */
export function isFromThisMachine({ socket, headers }: IncomingMessage): boolean {
  return LOOPBACK_ADDRESS.test(socket.remoteAddress ?? '') && LOCAL_HOST.test(headers.host ?? '');
}

export function isLocalOrigin(origin: string): boolean {
  return LOCAL_HOST.test(origin.replace(/^https?:\/\//, ''));
}
