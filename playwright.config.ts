import { defineConfig } from '@playwright/test';
import { browserSettings, screenSizes, workers } from './e2e/support/browserSettings.ts';
import { hasWebKit } from './scripts/support/webkit.ts';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.spec.ts',
  outputDir: '.cache/playwright',
  fullyParallel: true,
  workers,
  forbidOnly: Boolean(process.env.CI),
  // On a starved machine a wait can run out. `npm test` names each test that needed its second try.
  retries: 1,
  reporter: 'list',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: { ...browserSettings, locale: 'en-US', screenshot: 'only-on-failure' },
  // Every test runs on the phone; one tagged @tablet on the tablet too, one tagged @tablet-only or @webkit there alone.
  projects: [
    ...(hasWebKit() ? [{ name: 'webkit', grep: /@webkit/ }] : []),
    { name: 'phone', use: screenSizes.phone, grepInvert: /@tablet-only|@webkit/ },
    { name: 'tablet', use: screenSizes.tablet, grep: /@tablet/ },
  ],
});
