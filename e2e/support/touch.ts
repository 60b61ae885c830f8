import type { Locator, Page } from '@playwright/test';

type Point = { x: number; y: number };
type Pinch = { from: number; to: number; axis?: keyof Point };

const STEPS = 6;

/** Puts fingers down, moves them to where `fingersAt` says for a share from 0 to 1, and lifts them. */
async function moveFingers(page: Page, fingersAt: (share: number) => Point[]): Promise<void> {
  const session = await page.context().newCDPSession(page);
  for (let step = 0; step <= STEPS; step++) {
    const touchPoints = fingersAt(step / STEPS).map((point, id) => ({ ...point, id }));
    await session.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

const between = (from: number, to: number, share: number) => from + (to - from) * share;

/** Moves one finger across the screen. Playwright itself can only tap. */
export const swipe = (page: Page, from: Point, to: Point) =>
  moveFingers(page, (share) => [{ x: between(from.x, to.x, share), y: between(from.y, to.y, share) }]);

/** Changes the distance between two fingers on either side of `middle`. */
export const pinch = (page: Page, middle: Point, { from, to, axis = 'x' }: Pinch) =>
  moveFingers(page, (share) =>
    [-0.5, 0.5].map((side) => ({ ...middle, [axis]: middle[axis] + side * between(from, to, share) })),
  );

/**
 * Taps where `target` is now, and again there, whatever has come up meanwhile. The taps carry the times that they would
 * have on an idle machine: a busy one may deliver them later.
 */
export async function tapTwice(page: Page, target: Locator, pauseMs: number): Promise<void> {
  await target.scrollIntoViewIfNeeded();
  const box = (await target.boundingBox())!;
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }];
  const session = await page.context().newCDPSession(page);
  const start = Date.now();
  for (const at of [start, start + pauseMs]) {
    await page.waitForTimeout(Math.max(0, at - Date.now()));
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp: at / 1000 });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp: (at + 30) / 1000 });
  }
}
