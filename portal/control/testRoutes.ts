// The control over HTTP, for a person and for tests in another process. `?email=` names the account.
import { escapeHtml, htmlPage } from '../http/htmlPage.ts';
import { json, NO_CONTENT, Refusal, type Reply } from '../http/reply.ts';
import { openRoute, requireText, type Call, type Route } from '../http/route.ts';
import { isConversation } from '../storage/dialogTree.ts';
import { isRecord, recordOrEmpty, type JsonRecord } from '../values.ts';
import type { PortalControl } from './createControl.ts';
import type { FaultRule } from './FaultRule.ts';
import { isFaultName } from './namedFaults.ts';

const BACK_TO_LIST = { status: 303, headers: { Location: '/test/faults' } };

type ControlCall = Call & { email: string | undefined };

function controlRoute(method: string, path: string, handle: (call: ControlCall) => Reply | void): Route {
  return openRoute(method, `/test/${path}`, (call) => {
    return handle({ ...call, email: call.url.searchParams.get('email') ?? undefined }) ?? NO_CONTENT;
  });
}

export function testRoutes(control: PortalControl): Route[] {
  function setFaults({ body, headers }: Call) {
    if (body.on !== undefined) control.switchOn(readFaultName(body, 'on'), optionalNumber(body, 'times'));
    else if (body.off !== undefined) control.switchOff(readFaultName(body, 'off'));
    else if (body.clear !== undefined) control.clearFaults();
    else control.addFault(...(Array.isArray(body.items) ? body.items : [body]).map(readRule));
    return headers.accept?.includes('text/html') ? BACK_TO_LIST : NO_CONTENT;
  }

  return [
    controlRoute('GET', 'faults', ({ headers }) =>
      headers.accept?.includes('text/html') ? faultsPage(control) : json(control.namedFaults()),
    ),
    controlRoute('POST', 'faults', setFaults),
    controlRoute('DELETE', 'faults', () => control.clearFaults()),
    controlRoute('POST', 'reset', () => control.reset()),
    controlRoute('GET', 'requests', ({ url }) => json(control.requests(Object.fromEntries(url.searchParams)))),
    controlRoute('DELETE', 'requests', () => control.clearRequests()),
    controlRoute('PUT', 'config', ({ body }) => control.setPublicConfig(body)),
    controlRoute('POST', 'tokens', ({ email }) => json(control.issueTokens(email))),
    controlRoute('DELETE', 'tokens', () => control.expireTokens()),
    controlRoute('PUT', 'token-lifetime', ({ body }) => {
      const seconds = optionalNumber(body, 'seconds');
      if (seconds === undefined) throw new Refusal(400, '"seconds" must be a number');
      control.setTokenLifetime(seconds);
    }),
    controlRoute('DELETE', 'sessions', ({ email }) => control.endSession(email)),
    controlRoute('GET', 'settings', ({ email }) => json(control.readSettings(email))),
    controlRoute('PATCH', 'settings', ({ body, email }) => control.patchSettings(body, email)),
    controlRoute('GET', 'conversations', ({ email }) => json(control.listConversations(email))),
    controlRoute('PUT', 'conversations', ({ body, email }) => {
      if (!isConversation(body)) throw new Refusal(400, 'The body must be a conversation with "id" and "dialog"');
      control.putConversation(body, email);
    }),
    controlRoute('POST', 'answer', ({ body }) =>
      control.scriptAnswer({ text: requireText(body, 'text'), charsPerSecond: optionalNumber(body, 'charsPerSecond') }),
    ),
  ];
}

function faultsPage(control: PortalControl): Reply {
  const rows = control.namedFaults().map(({ name, does, isOn }) => {
    const action = isOn ? 'off' : 'on';
    const button = `<button name="${action}" value="${name}" aria-label="Switch ${action} ${name}">Switch ${action}</button>`;
    return `<tr><td><code>${name}</code>${isOn ? ' <mark>on</mark>' : ''}<br>${escapeHtml(does)}<td>${button}`;
  });
  return htmlPage(
    'Faults',
    `<p>A fault that names a number of requests switches itself off after them.</p>
<form method="post"><button name="clear" value="all">Switch all off</button><table>${rows.join('\n')}</table></form>`,
  );
}

function readFaultName(body: JsonRecord, field: string) {
  const name = requireText(body, field);
  if (!isFaultName(name)) throw new Refusal(400, `There is no fault "${name}"; GET /test/faults lists them`);
  return name;
}

function readRule(rule: unknown): FaultRule {
  if (!isRecord(rule)) throw new Refusal(400, 'A fault rule must be an object');
  const headers = Object.entries(recordOrEmpty(rule.headers)).map(([name, value]) => [name, String(value)]);
  return {
    method: rule.method === undefined ? undefined : requireText(rule, 'method'),
    path: requireText(rule, 'path'),
    times: optionalNumber(rule, 'times'),
    skip: optionalNumber(rule, 'skip'),
    status: optionalNumber(rule, 'status'),
    headers: Object.fromEntries(headers),
    body: rule.body,
    delayMs: optionalNumber(rule, 'delayMs'),
    drop: rule.drop === true,
    cutAfterEvents: optionalNumber(rule, 'cutAfterEvents'),
  };
}

function optionalNumber(record: JsonRecord, field: string): number | undefined {
  const value = record[field];
  if (value !== undefined && typeof value !== 'number') throw new Refusal(400, `"${field}" must be a number`);
  return value;
}
