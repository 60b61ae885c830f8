import type { Page } from '@playwright/test';
import type { RunningPortal } from '../portal/startPortal.ts';
import { expectAccessible } from './support/accessibility.ts';
import { button, closeSheet, openChat, send, sheetRow, sheetsGone, storedTexts } from './support/chat.ts';
import { expect, test, type App } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { expectPicture, expectSounding, finishedMarker, playedSeconds, wheelUntil } from './support/media.ts';
import { messageRow } from './support/messageList.ts';
import { openSettings, signOut } from './support/signIn.ts';

test.use({ portalOptions: { seed: 'empty' } });
// Several tests sit out the app's own polling and back-off.
test.describe.configure({ timeout: 90_000 });

const TOOL_EXECUTE = { method: 'POST', path: '/api/media/tool-execute' };
const RUN_READ = { method: 'GET', path: '/api/image-runs/*' };
const FILLER = Array.from({ length: 30 }, (_, index) => `Filler ${index}.\n\nA second paragraph.\n\nA third.`);

async function openChatWith(page: Page, app: App, { control }: RunningPortal, messages: string[]): Promise<string> {
  const id = control.addConversation({ title: 'Posters', messages });
  control.addConversation({ title: 'Other' });
  await app.openSignedIn('/chat');
  await openChat(page, 'Posters');
  return id;
}

const inRow = (page: Page, text: string, name: string) =>
  messageRow(page, text).getByRole('button', { name, exact: true });

test.describe('a picture', () => {
  test('arrives in the answer, opens, is saved as a file, and is there after a reload', async ({
    page,
    app,
    portal,
  }) => {
    const releaseStart = await holdRequests(page, TOOL_EXECUTE.method, `**${TOOL_EXECUTE.path}`);
    const id = await openChatWith(page, app, portal, ['Hi', 'Hello']);
    // As low as above an on-screen keyboard, the window has less room than the picture takes.
    await page.setViewportSize({ width: 390, height: 450 });
    await send(page, 'A slow picture of a cat');
    // "slow" keeps the run going, and makes the answer before it take several seconds too.
    await expect(page.getByText('Starting generation…')).toBeInViewport({ ratio: 1, timeout: 30_000 });
    await page.setViewportSize({ width: 390, height: 844 });
    releaseStart();
    await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', /\d/, { timeout: 15_000 });
    portal.control.media.finishRuns();
    await expectPicture(page, /of a cat/);
    await expect(button(page, 'Open image fullscreen')).toBeInViewport({ ratio: 1 });

    await button(page, 'Open image fullscreen').click();
    await expectAccessible(page);
    const download = page.waitForEvent('download');
    await button(page, 'Share or save image').click();
    expect((await download).suggestedFilename()).toBe('A slow picture of a cat.png');
    await closeSheet(page);

    expect(storedTexts(portal, id).at(-1)).toContain('[MEDIA:image:');
    await page.reload();
    await expectPicture(page, /of a cat/);
    expect(portal.control.media.readRuns()).toHaveLength(1);
  });

  test('at the end of a chat is in view from the start, and nothing moves when its run is read', async ({
    page,
    app,
    portal,
  }) => {
    portal.control.addFault({ ...RUN_READ, delayMs: 1500 }, { path: '/api/music-runs/*', delayMs: 1500 });
    const song = finishedMarker(portal, 'music', 'Rain');
    const pictures = `[MEDIA:image:gone]${finishedMarker(portal, 'image', 'A cat')}`;
    await openChatWith(page, app, portal, [...FILLER, 'Draw', `Here. ${song}${pictures}`]);
    await expect(page.getByText('Generating image…').last()).toBeInViewport();
    const placeOfAnswer = await messageRow(page, 'Here.').boundingBox();
    await expectPicture(page, 'A cat');
    await expect(page.getByText('This media is no longer available.')).toBeAttached();
    await expect(button(page, 'Open image fullscreen')).toBeInViewport({ ratio: 1 });
    expect(await messageRow(page, 'Here.').boundingBox()).toEqual(placeOfAnswer);
  });

  const interruptions = {
    'a second message': (page: Page) => send(page, 'Thank you'),
    'another chat': (page: Page) => openChat(page, 'Other'),
  };
  for (const [name, interrupt] of Object.entries(interruptions)) {
    test(`is made once and stored with ${name} at once`, async ({ page, app, portal }) => {
      portal.control.switchOn('answer-stored-late', 1);
      const id = await openChatWith(page, app, portal, ['Hi', 'Hello']);
      await send(page, 'A picture of a cat');
      await expect(page.getByText('Preparing media…')).toBeVisible();
      await interrupt(page);
      await expect.poll(() => storedTexts(portal, id)[3], { timeout: 20_000 }).toContain('[MEDIA:image:');
      await openChat(page, 'Posters');
      await wheelUntil(page, messageRow(page, /You wrote:A picture/), -100);
      await expectPicture(page, /of a cat/);
      expect(portal.control.media.readRuns()).toHaveLength(1);
      expect(storedTexts(portal, id)).toHaveLength(name === 'another chat' ? 4 : 6);
    });
  }

  test('stays when its save is refused, and a refused call says so', async ({ page, app, portal }) => {
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    portal.control.switchOn('dialog-put-500');
    await send(page, 'A picture of a cat');
    await expectPicture(page, /of a cat/);
    portal.control.switchOn('media-tool-refused');
    await send(page, 'A picture of a dog');
    await expect(page.getByText('Unable to start image generation')).toBeVisible();
    await wheelUntil(page, button(page, 'Open image fullscreen'), -100);
  });

  test('that follows another in the same answer comes into view by itself', async ({ page, app, portal }) => {
    const call = '<internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool>';
    portal.control.scriptAnswer({ text: `Here. ${call}${call}` });
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    const arrowChanges = await page.getByLabel('Scroll to latest').evaluateHandle((arrow) => {
      const changes: MutationRecord[] = [];
      new MutationObserver((records) => changes.push(...records)).observe(arrow, { attributeFilter: ['disabled'] });
      return changes;
    });
    await send(page, 'Draw two');
    await expect(button(page, 'Open image fullscreen')).toHaveCount(2, { timeout: 20_000 });
    await expect(button(page, 'Open image fullscreen').last()).toBeInViewport({ ratio: 1 });
    expect(await arrowChanges.evaluate((changes) => changes.length)).toBe(0);
  });

  test('is made after a reload during the call before it', async ({ page, app, portal }) => {
    const call = '<internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool>';
    portal.control.scriptAnswer({ text: `Here. ${call}${call}` });
    portal.control.addFault({ ...TOOL_EXECUTE, delayMs: 60_000, drop: true, times: 1 });
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    await send(page, 'Draw two');
    await expect(page.getByText('Starting generation…')).toBeVisible({ timeout: 15_000 });
    await expect.poll(() => portal.control.requests(TOOL_EXECUTE).length).toBe(1);
    await page.reload();
    await expectPicture(page, 'A cat');
    await expect(messageRow(page, 'may have started')).toBeVisible();
    expect(portal.control.requests(TOOL_EXECUTE)).toHaveLength(2);
  });

  test('is not promised under an answer that was stopped after its call', async ({ page, app, portal }) => {
    const text = 'Here. <internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool> And';
    portal.control.scriptAnswer({ text: `${text} more`, holdAfter: text.length });
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    await send(page, 'Draw');
    await expect(messageRow(page, /Here.*And/)).toBeVisible();
    await page.getByRole('button', { name: /^Stop/ }).click();
    await expect(page.getByText('No media was created for this answer.')).toBeVisible();
    expect(portal.control.requests(TOOL_EXECUTE)).toEqual([]);
  });
});

test('a run that is gone can be retried; failed runs, bad ids and broken files each say so', async ({
  page,
  app,
  portal,
}) => {
  const { control } = portal;
  const failed = control.media.putRun({ type: 'music', status: 'failed', error: 'The provider is overloaded' });
  const markers = [`[MEDIA:music:${failed}]`, '[MEDIA:video:..]', finishedMarker(portal, 'image', 'A cat')];
  control.addFault(
    { ...RUN_READ, status: 404, body: { error: 'Gone' }, times: 1 },
    { path: '/api/images/*', status: 500 },
  );
  await openChatWith(page, app, portal, ['Hi', markers.join('')]);
  await expect(page.getByText('The provider is overloaded')).toBeVisible();
  await expect(page.getByText('This media is no longer available.')).toHaveCount(2);
  await button(page, 'Retry').click();
  await expect(page.getByText('Image could not be loaded.')).toBeVisible();
  expect(control.requests({ path: '/api/video-runs*' })).toEqual([]);
});

for (const times of [3, 4]) {
  test(`a picture comes by itself after ${times} failed reads of its run`, async ({ page, app, portal }) => {
    portal.control.addFault({ ...RUN_READ, status: 503, body: { error: 'Service unavailable' }, times });
    await openChatWith(page, app, portal, ['Hi', finishedMarker(portal, 'image', 'A cat')]);
    await expect.poll(() => portal.control.requests(RUN_READ).length, { timeout: 25_000 }).toBe(times + 1);
    await expectPicture(page, 'A cat');
  });
}

test('a run is read no sooner than its Retry-After says', async ({ page, app, portal }) => {
  portal.control.switchOn('run-retry-after');
  const readAtMs: number[] = [];
  page.on('request', (request) => request.url().includes('/api/image-runs/') && readAtMs.push(Date.now()));
  await openChatWith(page, app, portal, ['Hi', `[MEDIA:image:${portal.control.media.putRun({})}]`]);
  await expect.poll(() => readAtMs.length, { timeout: 20_000 }).toBeGreaterThan(1);
  expect(readAtMs[1]! - readAtMs[0]!).toBeGreaterThan(4000);
});

test('a new chat with music switched on makes a song, which plays, skips and seeks', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await page.getByRole('button', { name: /^Tools/ }).click();
  await page.getByRole('switch', { name: /Music generation/ }).click();
  await closeSheet(page);
  await send(page, 'A song about rain');
  await button(page, 'Play').click({ timeout: 20_000 });
  await expectSounding(page, 1);
  await button(page, 'Pause').click();
  await expectSounding(page, 0);

  const [audio, seekBar] = [page.locator('audio'), page.getByRole('slider', { name: 'Seek' })];
  // A media key steers the element past the app.
  await audio.evaluate((element: HTMLAudioElement) => element.play());
  await expect(button(page, 'Pause')).toBeVisible();
  await audio.evaluate((element: HTMLAudioElement) => element.pause());
  await expect(button(page, 'Play')).toBeVisible();

  await seekBar.click();
  await expect.poll(() => playedSeconds(audio)).toBeCloseTo(30, 0);
  await button(page, '+15s').click();
  await seekBar.press('ArrowLeft');
  await expect.poll(() => playedSeconds(audio)).toBeCloseTo(40, 0);
  await expectAccessible(page);

  await seekBar.press('End');
  await seekBar.press('ArrowLeft');
  await button(page, 'Play').click();
  await expect(seekBar).toHaveAttribute('aria-valuetext', '0:00', { timeout: 15_000 });
  await expect(button(page, 'Play')).toBeVisible();
});

test('a song is not promised while music is off', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await send(page, 'A song about rain');
  await expect(page.getByText('Music generation is off in this chat.')).toBeVisible();
});

test('a track plays on far out of sight, and ends when the chat is left', async ({ page, app, portal }) => {
  await openChatWith(page, app, portal, [...FILLER, 'Music', finishedMarker(portal, 'music', 'Rain')]);
  await button(page, 'Play').click();
  await expectSounding(page, 1);
  await wheelUntil(page, messageRow(page, 'Filler 0.'), -600);
  await expectSounding(page, 1);
  await wheelUntil(page, button(page, 'Pause'), 600);
  await openChat(page, 'Other');
  await expectSounding(page, 0);
});

test('a video is fetched at the first press, silences the speech, and can be sought', async ({ page, app, portal }) => {
  const VIDEO_FILE = { path: '/api/video/*' };
  await openChatWith(page, app, portal, ['Hi', `Look ${finishedMarker(portal, 'video', 'Dawn')}`]);
  await button(page, 'Listen').click();
  await expectSounding(page, 1);
  expect(portal.control.requests(VIDEO_FILE)).toEqual([]);

  portal.control.addFault({ ...VIDEO_FILE, status: 200, body: 'No video', times: 1 });
  await button(page, 'Play video').click();
  await expect(page.getByText('Playback failed.')).toBeVisible();
  await button(page, 'Try again').click();
  await expect(button(page, 'Listen')).toBeVisible();
  const video = page.locator('video');
  await expect.poll(() => playedSeconds(video)).toBeGreaterThan(0);
  const sought = await video.evaluate(async (element: HTMLVideoElement) => {
    element.pause();
    element.currentTime = 1.5;
    await new Promise((resolve) => element.addEventListener('seeked', resolve));
    return element.currentTime;
  });
  expect(sought).toBeCloseTo(1.5, 1);
  await expectSounding(page, 0);
});

test.describe('speech', () => {
  test('pauses, plays, downloads, and is requested once', async ({ page, app, portal }) => {
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    await button(page, 'Listen').click();
    await button(page, 'Pause').click();
    await expectSounding(page, 0);
    await button(page, 'Audio options').click();
    await sheetRow(page, 'Play').click();
    await expectSounding(page, 1);
    await expectAccessible(page);
    const download = page.waitForEvent('download');
    await sheetRow(page, 'Download MP3').click();
    expect((await download).suggestedFilename()).toMatch(/^assistant-response-.+\.mp3$/);
    await sheetRow(page, 'Close').click();
    await sheetsGone(page);
    await expectSounding(page, 0);

    await button(page, 'Listen').click();
    await expectSounding(page, 1);
    expect(portal.control.requests({ path: '/api/tts/*' })).toHaveLength(2);
    await signOut(page);
    await expectSounding(page, 0);
  });

  test('ends when the settings are opened over the chat', async ({ page, app, portal }) => {
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    await button(page, 'Listen').click();
    await expectSounding(page, 1);
    await openSettings(page);
    await expectSounding(page, 0);
  });

  test('goes on past a music card, and gives way when that card is started', async ({ page, app, portal }) => {
    const track = `Track ${finishedMarker(portal, 'music', 'Rain')}`;
    await openChatWith(page, app, portal, [...FILLER, 'Music', track, 'Thanks', 'Welcome']);
    await inRow(page, 'Welcome', 'Listen').click();
    await expectSounding(page, 1);
    await wheelUntil(page, messageRow(page, 'Filler 0.'), -1200);
    await expectSounding(page, 1);
    await wheelUntil(page, inRow(page, 'Welcome', 'Pause'), 1200);
    await inRow(page, 'Track', 'Play').click();
    await expect(inRow(page, 'Track', 'Pause')).toBeVisible();
    await expect(inRow(page, 'Welcome', 'Listen')).toBeVisible();
  });

  test('tells each failure, keeps no file of it, and then works', async ({ page, app, portal }) => {
    await openChatWith(page, app, portal, ['Hi', 'Hello']);
    for (const [fault, notice] of [
      ['speech-500', 'The speech service is not available'],
      ['speech-not-audio', 'Failed to generate speech'],
      ['speech-cut', /connection/i],
    ] as const) {
      portal.control.switchOn(fault, 1);
      await button(page, 'Listen').click();
      await expect(page.getByText(notice)).toBeVisible();
    }
    await button(page, 'Listen').click();
    await expectSounding(page, 1);
    expect(portal.control.requests({ method: 'POST', path: '/api/tts/stream' })).toHaveLength(4);
  });
});
