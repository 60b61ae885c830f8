import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';
import { startPortal, type PortalOptions } from '../startPortal.ts';
import { toJson } from '../toJson.ts';
import type { JsonRecord } from '../values.ts';

export type TestPortal = Awaited<ReturnType<typeof openPortal>>;

/** A fast portal for one test, with requests signed in as the demo account. */
export async function openPortal(options: PortalOptions = {}) {
  const portal = await startPortal({ pace: 'fast', ...options });
  onTestFinished(() => portal.close());
  const tokens = portal.control.issueTokens();

  function send(method: string, path: string, body?: unknown, token = tokens.access_token) {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    return fetch(portal.url + path, { method, headers, body: body === undefined ? undefined : toJson(body) });
  }

  async function ask(...request: Parameters<typeof send>) {
    const response = await send(...request);
    const text = await response.text();
    return { status: response.status, headers: response.headers, body: text ? JSON.parse(text) : undefined };
  }

  return { ...portal, tokens, send, ask };
}

export function temporaryFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'brimora-portal-test-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

export async function readEvents(response: Response): Promise<{ event: string; data: JsonRecord }[]> {
  const events = (await response.text()).matchAll(/^event: (.+)\ndata: (.+)\n\n/gm);
  return [...events].map(([, event = '', data = '']) => ({ event, data: JSON.parse(data) }));
}
