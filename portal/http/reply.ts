import { toJson } from '../toJson.ts';
import type { JsonRecord } from '../values.ts';
import type { EventStream } from './EventStream.ts';

export type WholeReply = { status: number; headers?: Record<string, string>; body?: string | Buffer };
export type Reply = WholeReply | { stream: (events: EventStream) => void | Promise<void> };

export const NO_CONTENT: WholeReply = { status: 204 };

export function json(value: unknown, status = 200): WholeReply {
  return { status, headers: { 'Content-Type': 'application/json' }, body: toJson(value) };
}

/** Thrown anywhere below a route to answer with an error that the app can show. */
export class Refusal extends Error {
  readonly reply: WholeReply;

  constructor(status: number, message: string, fields: JsonRecord = {}, headers: Record<string, string> = {}) {
    super(message);
    const reply = json({ error: message, ...fields }, status);
    this.reply = { ...reply, headers: { ...reply.headers, ...headers } };
  }
}
