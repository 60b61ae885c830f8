/*
 * Tests uploads, the privacy check, plugin detection and shares over HTTP against a portal opened
 * afresh in each test. Uploads go through the local helper, which posts a form and leaves the
 * event stream to be read by the test. Faults are switched on through the portal's control before
 * the request they should affect.
 */
import { expect, test } from 'vitest';
import { DEMO_CHATS } from '../seed/ids.ts';
import { openPortal, readEvents, type TestPortal } from '../testing/openPortal.ts';
import { recordOrEmpty } from '../values.ts';

/**
 * The name is sent as a field of its own because the server requires "filename". No Content-Type
 * is set: fetch adds it along with the boundary that separates the form's parts.
 */
function upload({ url, tokens }: TestPortal, file: File) {
  const body = new FormData();
  body.append('file', file);
  body.append('filename', file.name);
  const headers = { Authorization: `Bearer ${tokens.access_token}` };
  return fetch(`${url}/api/upload-stream`, { method: 'POST', headers, body });
}

test('an upload reports its phases, and a picture comes back as its thumbnail', async () => {
  const portal = await openPortal();
  const events = await readEvents(await upload(portal, new File(['pixels'], 'Größe.png', { type: 'image/png' })));
  // The set folds the repeated uploading events into one and keeps the order of first appearance.
  expect([...new Set(events.map(({ data }) => data.phase))]).toEqual(['uploading', 'processing', 'complete']);
  const result = recordOrEmpty(events.at(-1)?.data.result);
  expect(result.metadata).toMatchObject({ source: 'Größe.png', filesize: 6 });
  expect(await (await portal.send('GET', String(result.thumbnail_url))).text()).toBe('pixels');
});

// Each row names a fault and the last event the client then sees. A cut stream simply stops after
// processing, with no closing event.
test.each([
  ['upload-cut', 'processing'],
  ['upload-error', 'error'],
  ['upload-chunked', 'chunk'],
] as const)('%s ends one upload with %s, and the retry works', async (fault, lastEvent) => {
  const portal = await openPortal();
  portal.control.switchOn(fault);
  const lastOfUpload = async () => (await readEvents(await upload(portal, new File(['a'], 'a.txt')))).at(-1)?.event;
  // The elements are awaited from left to right, so the second upload starts after the first has
  // ended. It completes because a fault is used up by one upload.
  expect([await lastOfUpload(), await lastOfUpload()]).toEqual([lastEvent, 'complete']);
});

test('a file over 50 MB is refused', async () => {
  // One byte more than the limit of 52,428,800.
  const file = new File([new Uint8Array(52_428_801)], 'film.mov');
  expect((await upload(await openPortal(), file)).status).toBe(413);
}, 60_000);

// Each row holds a text, the options and the texts expected. In the last one the date is no phone
// number: after "05" only "-14 " could follow, four characters where the pattern wants at least
// six.
test.each([
  ['Write to zoë@example.org.', {}, ['zoë@example.org']],
  ['DE89 3704 0044 0532 0130 00, +49 30 1234567', {}, ['DE89 3704 0044 0532 0130 00', '+49 30 1234567']],
  ['The chairman, a@b.de', { detect_pii: false }, ['chairman']],
  ['See you on 2026-05-14 at 10:30', {}, []],
])('the privacy check of "%s"', async (text, options, found) => {
  const { body } = await (await openPortal()).ask('POST', '/api/orvane/encrypt', { text, options });
  // For arrays, toMatchObject also compares the length, so an extra find fails the test.
  expect(body.entities).toMatchObject(found.map((entity) => ({ text: entity })));
});

test('detection proposes only plugins that are available', async () => {
  // The message contains words for all three rules, but only one plugin is offered.
  const request = { message: 'Search my email and calculate', availablePlugins: ['email'] };
  const { body } = await (await openPortal()).ask('POST', '/api/plugins/detect', request);
  expect(body.detectedPlugins).toMatchObject([{ id: 'email' }]);
});

test("a share's password is neither kept nor shown in the clear, and its hash is never sent", async () => {
  const { ask, control } = await openPortal();
  const share = { shareType: 'public', conversationId: DEMO_CHATS.short, password: 'open-sesame' };
  const created = await ask('POST', '/api/share', share);
  expect(created.body).toMatchObject({ secretUuid: expect.any(String), hasPassword: true });
  const listed = await ask('GET', '/api/storage?type=share');
  expect(JSON.stringify([created.body, listed.body])).not.toContain('passwordHash');
  // Looks for the plain password in the stored shares and in the recorded requests, since it was
  // sent in a request body.
  expect(JSON.stringify([control.readRecords('shares'), control.requests()])).not.toContain('open-sesame');
});
