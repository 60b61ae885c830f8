import type { Page } from '@playwright/test';
import { screenSizes } from '../e2e/support/browserSettings.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { messageRows } from '../e2e/support/messageList.ts';
import { chatRow } from '../e2e/support/sidebar.ts';
import { longAnswer } from './support/longAnswer.ts';
import { summarize } from './support/measure.ts';
import { heading, MAX_GROWTH, reportComparison, reportLine } from './support/report.ts';

const ROUNDS = 11;

const SHORT_ANSWER = `Here is **the point**, in a sentence that wraps on a phone and on a tablet alike. `.repeat(3);

function chatOf(messageCount: number, answer = SHORT_ANSWER, title = `${messageCount} messages`) {
  const messages = Array.from({ length: messageCount }, (_, index) =>
    index % 2 === 0 ? `Question ${index}?` : `${answer}\n\n- one\n- two\n\nAnswer ${index + 1} of ${title}.`,
  );
  return { title, messages };
}

type Chat = ReturnType<typeof chatOf>;

/** From the press to the first frame that shows the chat's last line. */
async function open(page: Page, { title, messages }: Chat) {
  const ms = await chatRow(page, title).evaluate(async (row: HTMLElement, lastLine) => {
    const isShown = (article: HTMLElement) =>
      article.textContent.endsWith(lastLine) &&
      article.checkVisibility({ opacityProperty: true }) &&
      article.getBoundingClientRect().bottom > 0 &&
      article.getBoundingClientRect().bottom < innerHeight;
    const started = performance.now();
    row.click();
    while (![...document.querySelectorAll('article')].some(isShown)) await new Promise(requestAnimationFrame);
    return performance.now() - started;
  }, `Answer ${messages.length} of ${title}.`);
  // The pause keeps leftover work of one opening out of the next measurement.
  await page.waitForTimeout(400);
  return { ms, rows: await messageRows(page).count() };
}

// The permanent sidebar keeps the drawer's animation out of the figures.
test.use({ ...screenSizes.tablet, portalOptions: { seed: 'empty' } });

const SITUATIONS = [
  {
    // A hosted portal nests every later message in `responses`, and couldn't send such a chat at all.
    subject: '2,000 messages (which only the local portal can send, since it shortens `responses`) beside 20',
    long: chatOf(2000),
    maxRatio: MAX_GROWTH,
  },
  {
    subject: 'answers of 20,000 characters beside short ones',
    long: chatOf(20, longAnswer(21_000).replace(/## Section \d+(?![^]*## Section)[^]*/, ''), 'Long answers'),
    // The last answer is parsed and laid out whole.
    maxRatio: 2,
  },
];

for (const { subject, long, maxRatio } of SITUATIONS) {
  test(`opening a conversation from the cache: ${long.title}`, async ({ page, app, portal }) => {
    const short = chatOf(20);
    portal.control.addConversations([long, short]);
    await app.openSignedIn('/chat');
    await expect(chatRow(page, long.title)).toBeVisible();
    const first = { long: await open(page, long), short: await open(page, short) };

    const pairs: [number, number][] = [];
    while (pairs.length < ROUNDS) pairs.push([(await open(page, long)).ms, (await open(page, short)).ms]);

    heading(`Opening a conversation of ${subject}, fastest of ${ROUNDS}`);
    reportComparison('from the cache, until its end shows', summarize(pairs), maxRatio);
    reportLine('mounted rows', `${first.long.rows} and ${first.short.rows}`, {
      text: 'no more than in the short one',
      met: first.long.rows <= first.short.rows,
    });
  });
}
