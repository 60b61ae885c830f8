import { defineConfig } from '@playwright/test';
import { browserSettings, screenSizes } from '../support/browserSettings.ts';

const APPEARANCES = ['light', 'dark'] as const;
const LOCALES = { en: 'en-US', de: 'de-DE' };

export default defineConfig({
  testMatch: '*.look.ts',
  outputDir: '../../.cache/playwright-look',
  fullyParallel: true,
  workers: '75%',
  reporter: 'dot',
  timeout: 90_000,
  expect: { timeout: 10_000 },
  use: browserSettings,
  projects: Object.entries(screenSizes).flatMap(([size, screen]) =>
    APPEARANCES.flatMap((colorScheme) =>
      Object.entries(LOCALES).map(([language, locale]) => ({
        name: `${size}-${colorScheme}-${language}`,
        use: { ...screen, colorScheme, locale },
      })),
    ),
  ),
});
