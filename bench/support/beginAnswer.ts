import type { Page } from '@playwright/test';
import { button, send } from '../../e2e/support/chat.ts';
import { expect, type App } from '../../e2e/support/fixtures.ts';
import type { RunningPortal } from '../../portal/startPortal.ts';

export const growingAnswer = (page: Page) => page.locator('article[aria-busy="true"]');

/** Asks in the open chat. The answer stands still as soon as it shows `shown`, until `releaseAnswers`. */
export async function beginAnswer(page: Page, { control }: RunningPortal, text: string, shown = 'Section 1') {
  control.scriptAnswer({ text, charsPerSecond: 1500, holdAfter: text.indexOf(shown) + shown.length });
  await send(page, 'Tell me everything.');
  await expect(growingAnswer(page).getByText(shown)).toBeAttached();
}

export async function beginAnswerInNewChat(page: Page, app: App, ...answer: [RunningPortal, string, string?]) {
  await app.openSignedIn('/chat');
  await button(page, 'New chat').last().click();
  await beginAnswer(page, ...answer);
}
