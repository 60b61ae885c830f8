import { expect, type Locator, type Page } from '@playwright/test';
import type { RunningPortal } from '../../portal/startPortal.ts';

/** How many audio and video elements are playing. */
export const soundingCount = (page: Page) =>
  page.evaluate(
    () => [...document.querySelectorAll<HTMLMediaElement>('audio, video')].filter((media) => !media.paused).length,
  );

export const expectSounding = (page: Page, count: number) => expect.poll(() => soundingCount(page)).toBe(count);

export const playedSeconds = (media: Locator) => media.evaluate((element: HTMLMediaElement) => element.currentTime);

export async function expectPicture(page: Page, prompt: string | RegExp): Promise<void> {
  const picture = page.getByRole('article').getByRole('img', { name: prompt });
  await expect(picture).toBeVisible({ timeout: 20_000 });
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
}

/** Returns the marker of a new, finished run. */
export function finishedMarker({ control }: RunningPortal, type: 'image' | 'music' | 'video', prompt: string): string {
  const outputIds = control.media.addItems(type, [{ prompt }]);
  return `[MEDIA:${type}:${control.media.putRun({ type, status: 'completed', outputIds, details: { prompt } })}]`;
}

/** Turns the wheel over the message list until `target` is in view. */
export async function wheelUntil(page: Page, target: Locator, deltaY: number): Promise<void> {
  const { width, height } = page.viewportSize()!;
  await page.mouse.move(width * 0.7, height * 0.4);
  await expect(async () => {
    await page.mouse.wheel(0, deltaY);
    await expect(target).toBeInViewport({ timeout: 200 });
  }).toPass({ intervals: [0], timeout: 25_000 });
}
