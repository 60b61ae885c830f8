import { DEMO } from '../portal/seed/accounts.ts';
import { finishedMarker } from './support/media.ts';
import { ENTER, test } from './support/webkit.ts';

test.use({ portalOptions: { seed: 'empty' } });
// WebKit takes its time on a busy machine without a graphics card.
test.describe.configure({ timeout: 90_000 });

test('the app works in WebKit, which plays nothing unasked', { tag: '@webkit' }, async ({ webkit, portal }) => {
  const { control } = portal;
  await webkit.press('Log in');
  await webkit.type('[autocomplete=username]', DEMO.email);
  await webkit.type('[autocomplete=current-password]', DEMO.password + ENTER);

  control.scriptAnswer({ text: `Half now, half later. ${finishedMarker(portal, 'video', 'Dawn')}`, holdAfter: 9 });
  await webkit.type('textarea', 'Hello');
  await webkit.press('Send message');
  await webkit.expectShown('Half now');
  control.releaseAnswers();

  // The video moves what is below it.
  await webkit.expectShown('Play video');
  // WebKit forgets a press after 5 s.
  control.addFault({ path: '/api/tts/stream/*', delayMs: 6000 });
  await webkit.press('Listen');
  await webkit.expectPlaying('audio');
  await webkit.press('Play video');
  await webkit.expectPlaying('video');

  await webkit.press('Tools: Auto');
  await webkit.press('Off');
  await webkit.press('Close');
  await webkit.press('Tools: Off');
});
