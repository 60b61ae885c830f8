import { availableParallelism } from 'node:os';
import { findChromium } from '../../scripts/support/chromium.ts';

/** Playwright's own '75%' counts the machine's processors, also in a container that may use only a few of them. */
export const workers = Math.floor(availableParallelism() * 0.75) || 1;

export const screenSizes = {
  phone: { viewport: { width: 390, height: 844 }, hasTouch: true },
  tablet: { viewport: { width: 1180, height: 820 } },
};

// Every test gets a window of its own, and Chromium would load its address bar's popups for each: seconds of processor
// time, spent while the app starts.
const ADDRESS_BAR_POPUPS = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup'];

// Chromium reads only the last `--disable-features`, so ours has to repeat Playwright's.
const DISABLED_BY_PLAYWRIGHT = [
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsUpgrades',
  'HttpsFirstBalancedModeAutoEnable',
  'LensOverlay',
  'MediaRouter',
  'PaintHolding',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'TcpPortRandomizationWin',
  'OptimizationHints',
  'NetworkTimeServiceQuerying',
  'AimEnabled',
  'PreconnectToSearch',
];

export const browserSettings = {
  // An organisation's portal is reached over HTTPS, with the local portal's self-made certificate.
  ignoreHTTPSErrors: true,
  permissions: ['clipboard-read', 'clipboard-write'],
  launchOptions: {
    executablePath: findChromium(),
    args: [`--disable-features=${[...DISABLED_BY_PLAYWRIGHT, ...ADDRESS_BAR_POPUPS].join(',')}`],
  },
};
