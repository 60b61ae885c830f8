/*
 * Gathers the catalogue of faults that can be switched on by name. Constants hold request targets
 * and effects, `on` and `fault` join them into rules, and the groups are spread into
 * `NAMED_FAULTS`, whose keys give `FaultName`. `Faults.switchOn` arms an entry's rules or, when it
 * has none, keeps a count that `take` uses up. It copies each rule first, and the running counts
 * live in `Faults`, so these entries stay unchanged.
 */
import { accountFaults } from './accountFaults.ts';
import type { FaultRule } from './FaultRule.ts';
import { mentionFaults } from './mentionFaults.ts';
import { workspaceFaults } from './workspaceFaults.ts';

/** Either rules on requests, or (without rules) something that a route does when it finds the fault switched on. */
export type NamedFault = { does: string; rules?: FaultRule[]; times?: number };

type Target = Pick<FaultRule, 'method' | 'path'>;
type Effect = Omit<FaultRule, 'method' | 'path'>;

/**
 * `*` also runs across slashes, so this single target covers every path below `/api/`, and a count
 * given to it is shared by them all.
 */
const ANY = [{ path: '/api/*' }];
const SIGNED_IN = ['storage', 'models', 'plugins*', 'chat*', 'sse/*', 'streaming-status/*', 'upload-stream', 'share*'];
const WITH_TOKEN = SIGNED_IN.map((path) => ({ path: `/api/${path}` }));
const STORAGE = [{ path: '/api/storage' }];
const REFRESH = [{ path: '/api/auth/keycloak-token-refresh' }];
const SIGN_IN_CHOICES = [{ path: '/api/oauth/providers' }, { path: '/api/auth/enterprise-domains' }];
const CHAT = [{ path: '/api/chat' }];
const STREAM = [{ path: '/api/sse/conversation/*' }];
const UPLOAD = [{ path: '/api/upload-stream' }];
const DETECTION = [{ path: '/api/plugins/detect' }];
const TICKETS = [{ method: 'POST', path: '/api/support/tickets' }];
/**
 * The value of `type` is compared whole, so `type=index` does not cover `type=multi-dialog-index`,
 * which needs its own entry. `plugins` has no star and leaves `/api/plugins/detect` alone.
 */
const LISTS = ['plugins', 'storage?type=index', 'storage?type=multi-dialog-index', 'storage?type=mcp-servers'].map(
  (path) => ({ method: 'GET', path: `/api/${path}` }),
);
const settings = (method: string) => [{ method, path: '/api/storage?type=settings' }];
const dialog = (method: string) => [{ method, path: '/api/storage?type=dialog' }];

const BUSY = { status: 500, body: { error: 'Storage is busy', details: 'Try again' } };
const EXPIRED = { status: 401, headers: { 'X-Session-Expired': '1' }, body: { error: 'Session expired' } };
/**
 * Sent with a success status, so a client that checks only the status takes the page for a real
 * answer. The header is needed because a text body would otherwise go out as `text/plain`.
 */
const HTML = {
  status: 200,
  headers: { 'Content-Type': 'text/html' },
  body: '<html>Welcome to the guest network</html>',
};
const refused = (status: number, error: string) => ({ status, body: { error } });
const TOO_MANY = { ...refused(429, 'Too many requests'), headers: { 'Retry-After': '60' } };

/**
 * Makes one rule per target, and each rule counts for itself. `on(oneRun('GET'), { times: 1 })`
 * gives four rules, so one read of an image run and one of a video run are both hit; a single
 * target such as `CHAT` gives one hit in all.
 */
function on(targets: Target[], effect: Effect): FaultRule[] {
  return targets.map((target) => ({ ...target, ...effect }));
}

/**
 * Fits where one effect goes to all targets; entries whose rules differ in delay or count call
 * `on` themselves.
 */
function fault(does: string, targets: Target[], effect: Effect): NamedFault {
  return { does, rules: on(targets, effect) };
}

/**
 * Order matters in `session-unrestorable`, since the oldest matching rule with uses left wins. The
 * first storage request takes the rule without delay, the second the one of 1000 ms, and from the
 * third on `WITH_TOKEN`, which also contains `storage`, answers after 2000 ms. Placed first, that
 * unlimited rule would hide the other two. A `times` given to `switchOn` replaces the count of
 * every rule here.
 */
const sessionFaults = {
  'unauthorized-once': { does: 'The next request with a token answers 401', times: 1 },
  'session-expired': { does: 'The next request with a token answers 401 with X-Session-Expired', times: 1 },
  'session-unrestorable': {
    does: 'Every request says that the session expired, 0, 1 and 2 s late, and the refresh is refused',
    rules: [
      ...on(STORAGE, { ...EXPIRED, times: 1 }),
      ...on(STORAGE, { ...EXPIRED, times: 1, delayMs: 1000 }),
      ...on(WITH_TOKEN, { ...EXPIRED, delayMs: 2000 }),
      ...on(REFRESH, refused(401, 'The refresh token is not valid')),
    ],
  },
  'refresh-401': fault('The token refresh is refused', REFRESH, refused(401, 'The refresh token is not valid')),
  'refresh-503': fault('The token refresh answers 503', REFRESH, refused(503, 'Service unavailable')),
  'refresh-html': fault('The token refresh answers a web page with status 200', REFRESH, HTML),
  'refresh-empty': fault('The token refresh answers {}', REFRESH, { body: {} }),
  'refresh-slow': fault('The token refresh takes 5 s', REFRESH, { delayMs: 5000 }),
  'providers-500': fault('Providers and organisations answer 500', SIGN_IN_CHOICES, refused(500, 'Lookup failed')),
  'providers-slow': fault('Providers and organisations take 11 s', SIGN_IN_CHOICES, { delayMs: 11_000 }),
  'resend-429': fault('Resending the confirmation answers 429', [{ path: '/api/auth/resend-verification' }], TOO_MANY),
};

/**
 * `drop` with a delay waits first, so `no-answer` holds the connection for 30 s before ending it.
 * `connection-dropped` has one target, so its two hits may fall on any two requests under `/api/`.
 */
const networkFaults = {
  'connection-dropped': fault('Two requests lose their connection', ANY, { drop: true, times: 2 }),
  'no-answer': fault('Every request hangs for 30 s, then loses its connection', ANY, { delayMs: 30_000, drop: true }),
  unavailable: fault('Every request answers 503', ANY, refused(503, 'Service unavailable')),
};

/**
 * A rule with `status` or `body` answers instead of the portal, so a save that it hits stores
 * nothing; one with only `delayMs` leaves the answer to the portal. A `body` alone goes out with
 * status 200. `dialog-patch-403-second` lets one PATCH pass (`skip` 1 to 0), refuses the next
 * (`times` 1 to 0) and is then spent.
 */
const storageFaults = {
  'storage-500': fault('The storage answers 500 with error and details', STORAGE, BUSY),
  'storage-500-text': fault('The storage answers 500 with a text', STORAGE, { status: 500, body: 'error: disk full' }),
  'storage-500-empty': fault('The storage answers 500 without a body', STORAGE, { status: 500 }),
  'storage-not-json': fault('The storage answers a web page with status 200', STORAGE, HTML),
  'lists-empty-object': fault('Chat, plugin and server lists answer {}', LISTS, { body: {} }),
  'agents-bare-list': { does: 'The agents come as a bare list' },
  'settings-read-slow': fault('Reading the settings takes 3 s', settings('GET'), { delayMs: 3000 }),
  'settings-save-500': fault('Saving the settings answers 500', settings('POST'), BUSY),
  'settings-save-slow': fault('Saving the settings takes 3 s', settings('POST'), { delayMs: 3000 }),
  'settings-save-204': fault('Saving the settings answers 204 and stores nothing', settings('POST'), { status: 204 }),
  'dialog-404': fault('Reading a conversation answers 404', dialog('GET'), refused(404, 'Conversation not found')),
  'dialog-read-slow': fault('Reading a conversation takes 3 s', dialog('GET'), { delayMs: 3000 }),
  'dialog-create-no-id': fault('Creating a conversation answers without an id', dialog('POST'), { body: {} }),
  'dialog-put-500': fault('Replacing a conversation answers 500', dialog('PUT'), BUSY),
  'dialog-patch-500': fault('Changing a conversation answers 500', dialog('PATCH'), BUSY),
  'dialog-patch-404': fault('The next change of a conversation answers 404', dialog('PATCH'), {
    ...refused(404, 'Conversation not found'),
    times: 1,
  }),
  'dialog-patch-403-second': fault('The second change of a conversation answers 403', dialog('PATCH'), {
    ...refused(403, 'You may not change this conversation'),
    skip: 1,
    times: 1,
  }),
  'dialog-patch-slow': fault('Changing a conversation takes 3 s', dialog('PATCH'), { delayMs: 3000 }),
  'dialog-delete-500': fault('Deleting a conversation answers 500', dialog('DELETE'), BUSY),
  'share-slow': fault('Sharing takes 3 s', [{ method: 'POST', path: '/api/share' }], { delayMs: 3000 }),
};

/**
 * Stream entries act at two levels. Those built on `STREAM` hit the request, so `stream-refused`
 * turns away three connections, reconnects included. Those without rules wait until code takes
 * them, as `streamTurn` does with `stream-auth-error`.
 */
const chatFaults = {
  'chat-500': fault('The next chat request answers 500', CHAT, {
    ...refused(500, 'The model is unavailable'),
    times: 1,
  }),
  'chat-400': fault('The next chat request answers 400', CHAT, {
    ...refused(400, 'The message is too long'),
    times: 1,
  }),
  'chat-429': fault('The next chat request answers 429', CHAT, { ...TOO_MANY, times: 1 }),
  'chat-branch-context': fault('The next chat request asks for its branch context', CHAT, {
    status: 400,
    body: { error: 'BRANCH_CONTEXT_REQUIRED', code: 'BRANCH_CONTEXT_REQUIRED' },
    times: 1,
  }),
  'stream-closes-half-way': { does: 'The next stream closes half way', times: 1 },
  'stream-closes-early': fault('Three streams close after their first event', STREAM, { cutAfterEvents: 1, times: 3 }),
  'stream-refused': fault('Three streams answer 503', STREAM, { ...refused(503, 'Service unavailable'), times: 3 }),
  'stream-404-briefly': fault('Three streams answer 404', STREAM, { ...refused(404, 'No turn'), times: 3 }),
  'stream-404-always': fault('Every stream answers 404; the answer is stored', STREAM, refused(404, 'No turn')),
  'stream-auth-error': { does: 'The next stream sends auth-error', times: 1 },
  'stream-chunked': { does: 'The next answer comes as one event in pieces, out of order, one sent twice', times: 1 },
  'stream-malformed': { does: 'The next stream holds an event that is not JSON', times: 1 },
  'turn-error': { does: 'The next answer fails after half its text', times: 1 },
  'answer-stored-late': { does: 'The next answer is stored 3 s after its stream ends', times: 1 },
  'answer-stored-growing': { does: 'Every answer is stored while it grows, as "streaming" with its partial text' },
  'stop-404': fault(
    'Stopping an answer answers 404',
    [{ method: 'DELETE', path: '/api/streaming-status/*' }],
    refused(404, 'No answer is running'),
  ),
  'privacy-check-500': fault('The privacy check answers 500', [{ path: '/api/orvane/encrypt' }], {
    ...refused(500, 'The privacy check is unavailable'),
  }),
  'ticket-400': fault('Filing a ticket answers 400', TICKETS, refused(400, 'The report could not be accepted')),
  'ticket-slow': fault('Filing a ticket takes 3 s', TICKETS, { delayMs: 3000 }),
  'detection-dropped': fault('Plugin detection loses its connection', DETECTION, { drop: true }),
  'detection-slow': fault('Plugin detection takes 3 s', DETECTION, { delayMs: 3000 }),
};

/**
 * Only `upload-413` is a rule on the request; the others do nothing until code asks `Faults` for
 * them by name.
 */
const uploadFaults = {
  'upload-cut': { does: 'The next upload closes its stream after "processing"', times: 1 },
  'upload-error': { does: 'The next upload ends with an error event', times: 1 },
  'upload-413': fault('The next upload answers 413', UPLOAD, { ...refused(413, 'The file is too large'), times: 1 }),
  'upload-chunked': { does: 'The next upload sends its last event in pieces', times: 1 },
  'upload-bad-checksum': { does: 'The same, and one piece never arrives intact', times: 1 },
  'upload-hangs': { does: 'The next upload hangs for 10 s', times: 1 },
};

const RUN_LIST = [{ path: '/api/media-runs/all' }];
const RUN_STREAM = [{ path: '/api/sse/media-runs' }];
const NEW_RUN = ['image', 'music', 'video'].map((type) => ({ method: 'POST', path: `/api/${type}-runs` }));
const oneRun = (method: string) =>
  ['image', 'music', 'video', 'cad'].map((type) => ({ method, path: `/api/${type}-runs/*` }));
const MEDIA_LISTS = ['images', 'music', 'video', 'galleries', 'playlists'].map((path) => ({
  method: 'GET',
  path: `/api/${path}`,
}));
const MEDIA_TOOL = [{ path: '/api/media/tool-execute' }];
const FRAME = [{ path: '/api/video/upload-image' }];

/**
 * Refusals of media calls and frames come with status 200, since their rules set only a body; a
 * client must read `success` to notice. `run-stream-closes` has no count, so every new connection
 * closes after one event.
 */
const mediaFaults = {
  'runs-500': fault('The list of runs answers 500', RUN_LIST, BUSY),
  'runs-leave-out-active': { does: 'The list of runs leaves out those under way' },
  'run-start-429': fault('Starting a run answers 429', NEW_RUN, refused(429, 'Too many active runs')),
  'run-start-500': fault('Starting a run answers 500', NEW_RUN, refused(500, 'The provider is unavailable')),
  'run-cancel-404': fault('Cancelling a run answers 404', oneRun('DELETE'), refused(404, 'Run not found')),
  'run-404': fault('Reading a run answers 404', oneRun('GET'), refused(404, 'Run not found')),
  'run-429': fault('The next read of a run answers 429', oneRun('GET'), { ...TOO_MANY, times: 1 }),
  'run-503': fault('Three reads of a run answer 503', oneRun('GET'), {
    ...refused(503, 'Service unavailable'),
    times: 3,
  }),
  'run-not-json': fault('The next read of a run answers a web page', oneRun('GET'), { ...HTML, times: 1 }),
  'run-retry-after': { does: 'Reading a run asks to wait 5 s before the next read' },
  'run-fails': { does: 'The next run fails half way', times: 1 },
  'run-without-output': { does: 'The next run completes without an output', times: 1 },
  'run-stream-closes': fault('The stream of runs closes after its first event', RUN_STREAM, { cutAfterEvents: 1 }),
  'run-event-without-id': { does: 'The stream of runs sends one event without an id', times: 1 },
  'run-event-goes-back': { does: 'The stream reports a run as processing after it has completed' },
  'media-tool-refused': fault('A media call of a chat is refused', MEDIA_TOOL, {
    body: { success: false, error: 'The prompt was refused' },
  }),
  'media-tool-no-run': fault('A media call of a chat answers without a run', MEDIA_TOOL, {
    body: { success: true, result: {} },
  }),
  'media-lists-500': fault('Library, galleries and playlists answer 500', MEDIA_LISTS, BUSY),
  'enhance-slow': fault('Enhancing a prompt takes 4 s', [{ path: '/api/media/enhance-prompt' }], { delayMs: 4000 }),
  'frame-refused': fault('A video frame is refused', FRAME, {
    body: { success: false, error: 'The frame is too small' },
  }),
  'frame-no-address': fault('A video frame gets no address', FRAME, { body: { success: true, downloadUrl: '' } }),
};

/**
 * Asking for speech and downloading its file are separate targets: this one matches the bare path,
 * `speech-not-audio` only paths below it. The request can thus succeed while the file is a web
 * page.
 */
const SPEECH = [{ method: 'POST', path: '/api/tts/stream' }];

const speechFaults = {
  'speech-500': fault('Speech answers 500', SPEECH, refused(500, 'The speech service is not available')),
  'speech-no-address': fault('Speech is answered without an address', SPEECH, { body: {} }),
  'speech-not-audio': fault('The speech file is a web page', [{ path: '/api/tts/stream/*' }], HTML),
  'speech-cut': { does: 'The next speech download is cut off', times: 1 },
};

/**
 * Names must be unique across the groups, because a later spread replaces an earlier entry of the
 * same name. `satisfies` checks every entry but keeps the literal keys; a declared type of
 * `Record<string, NamedFault>` would turn `FaultName` into plain `string`.
 */
export const NAMED_FAULTS = {
  ...sessionFaults,
  ...networkFaults,
  ...storageFaults,
  ...workspaceFaults,
  ...accountFaults,
  ...mentionFaults,
  ...chatFaults,
  ...uploadFaults,
  ...mediaFaults,
  ...speechFaults,
} satisfies Record<string, NamedFault>;

export type FaultName = keyof typeof NAMED_FAULTS;

/**
 * Looks at own keys only, so an inherited name such as `toString` is refused.
 */
export function isFaultName(name: string): name is FaultName {
  return Object.hasOwn(NAMED_FAULTS, name);
}
