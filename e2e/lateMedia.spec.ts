import { browserSettings } from './support/browserSettings.ts';
import { button, openChat } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { finishedMarker } from './support/media.ts';

const { launchOptions } = browserSettings;

test.use({
  portalOptions: { seed: 'empty' },
  // Like WebKit, Chromium then wants a press for each element, and five seconds later it no longer counts.
  launchOptions: { ...launchOptions, args: [...launchOptions.args, '--autoplay-policy=user-gesture-required'] },
});

test('speech and a video that come long after their press play without another one', async ({ page, app, portal }) => {
  const { control } = portal;
  control.addFault({ path: '/api/tts/stream', delayMs: 7000 }, { path: '/api/video/*', delayMs: 7000 });
  control.addConversation({ title: 'Posters', messages: ['Hi', `Look ${finishedMarker(portal, 'video', 'Dawn')}`] });
  // Any look into the page would count as a press, so the page has to tell by itself.
  const started: string[] = [];
  page.on('console', (message) => message.type() === 'debug' && started.push(message.text()));
  await page.addInitScript(() =>
    document.addEventListener('play', ({ target }) => console.debug((target as Element).localName), true),
  );

  await app.openSignedIn('/chat');
  await openChat(page, 'Posters');
  await button(page, 'Listen').click();
  await button(page, 'Play video').click();
  await expect.poll(() => started.toSorted(), { timeout: 20_000 }).toEqual(['audio', 'video']);
});
