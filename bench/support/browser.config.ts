import { defineConfig } from '@playwright/test';
import { browserSettings, screenSizes } from '../../e2e/support/browserSettings.ts';

export default defineConfig({
  testDir: '..',
  testMatch: '*.browser.ts',
  outputDir: '../../.cache/playwright-bench',
  workers: 1,
  reporter: 'list',
  timeout: 300_000,
  expect: { timeout: 30_000 },
  use: { ...browserSettings, ...screenSizes.phone },
});
