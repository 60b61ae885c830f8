import { defineConfig } from '@playwright/test';
import { browserSettings, screenSizes, workers } from '../support/browserSettings.ts';

const APPEARANCES = ['light', 'dark'] as const;
const LOCALES = { en: 'en-US', de: 'de-DE' };

const LARGEST_TEXT = '--blink-settings=defaultFontSize=32';
const { launchOptions } = browserSettings;

/** The windows in which a layout breaks first. */
const TIGHT_WINDOWS = [
  {
    name: 'small-large-text-de',
    use: {
      viewport: { width: 320, height: 568 },
      hasTouch: true,
      locale: LOCALES.de,
      launchOptions: { ...launchOptions, args: [...launchOptions.args, LARGEST_TEXT] },
    },
  },
  { name: 'sideways-en', use: { viewport: { width: 844, height: 390 }, hasTouch: true, locale: LOCALES.en } },
];

export default defineConfig({
  testMatch: '*.look.ts',
  outputDir: '../../.cache/playwright-look',
  fullyParallel: true,
  workers,
  reporter: 'dot',
  timeout: 90_000,
  expect: { timeout: 10_000 },
  use: browserSettings,
  projects: [
    ...Object.entries(screenSizes).flatMap(([size, screen]) =>
      APPEARANCES.flatMap((colorScheme) =>
        Object.entries(LOCALES).map(([language, locale]) => ({
          name: `${size}-${colorScheme}-${language}`,
          use: { ...screen, colorScheme, locale },
        })),
      ),
    ),
    ...TIGHT_WINDOWS,
  ],
});
