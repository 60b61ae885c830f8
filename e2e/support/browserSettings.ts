import { findChromium } from '../../scripts/support/chromium.ts';

export const screenSizes = {
  phone: { viewport: { width: 390, height: 844 }, hasTouch: true },
  tablet: { viewport: { width: 1180, height: 820 } },
};

export const browserSettings = {
  // An organisation's portal is reached over HTTPS, with the local portal's self-made certificate.
  ignoreHTTPSErrors: true,
  permissions: ['clipboard-read', 'clipboard-write'],
  launchOptions: {
    executablePath: findChromium(),
    // They keep Chromium from calling out.
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--no-first-run',
    ],
  },
};
