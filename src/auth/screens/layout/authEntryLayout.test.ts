import { expect, test } from 'vitest';
import { authEntrySemantic } from '@/theme/authEntrySemantic';
import {
  approxAuthEntryProviderBlockHeight,
  computeHeadedActionLayout,
  computeHubAuthEntryBrandLayout,
  DIRECT_LOGIN_FORM_EXTRA_HEIGHT,
  getAuthEntryCtaWidth,
  getCtaBottomGutter,
} from './authEntryLayout';

type Appearance = 'light' | 'dark';

const INSET = 24;
const TOP_ROW = 58;
const SUBTITLE = 24;

const windowOf = (windowHeight: number, appearance: Appearance = 'light') => ({
  ae: authEntrySemantic[appearance],
  ctaBottomGutter: getCtaBottomGutter(windowHeight, INSET),
  fillHeight: windowHeight - INSET - TOP_ROW,
  insetsTop: INSET,
  topRowHeight: TOP_ROW,
  windowHeight,
});

function loginLayout(windowHeight: number, appearance: Appearance = 'light', hasBanner = false) {
  const { taglineMarginTop, pillMinHeight } = authEntrySemantic[appearance];
  return computeHeadedActionLayout({
    ...windowOf(windowHeight, appearance),
    insetsBottom: INSET,
    headingHeight: taglineMarginTop + SUBTITLE,
    actionHeight: approxAuthEntryProviderBlockHeight(pillMinHeight, hasBanner) + DIRECT_LOGIN_FORM_EXTRA_HEIGHT,
  });
}

test.each([
  { height: 896, gutter: 212, brandTop: 218, useCompactLayout: false },
  { height: 640, gutter: 158, brandTop: 17, useCompactLayout: false },
  { height: 600, gutter: 150, brandTop: 0, useCompactLayout: true },
])('the hub on a window of $height', ({ height, gutter, ...layout }) => {
  expect(windowOf(height).ctaBottomGutter).toBe(gutter);
  expect(computeHubAuthEntryBrandLayout(windowOf(height))).toEqual(layout);
});

test('before anything is measured, the brand is at its anchor', () => {
  const unmeasured = { ...windowOf(600), fillHeight: 0, topRowHeight: 0 };
  expect(computeHubAuthEntryBrandLayout(unmeasured)).toEqual({ brandTop: 119, useCompactLayout: false });
});

test.each([
  { height: 896, brandTop: 218, actionTop: 383, scrolls: true },
  { height: 1280, brandTop: 347, actionTop: 512, scrolls: false },
  { height: 1600, brandTop: 454, actionTop: 661, scrolls: false },
])('the log-in screen on a window of $height', ({ height, ...layout }) => {
  expect(loginLayout(height)).toEqual(layout);
});

test.each([
  { appearance: 'light', hub: 619, login: 1031 },
  { appearance: 'dark', hub: 635, login: 1048 },
] as const)('$appearance: the hub is fixed from $hub, the log-in screen from $login', ({ appearance, hub, login }) => {
  const isCompact = (height: number) => computeHubAuthEntryBrandLayout(windowOf(height, appearance)).useCompactLayout;
  expect([hub - 1, hub].map(isCompact)).toEqual([true, false]);
  expect([login - 1, login].map((height) => loginLayout(height, appearance).scrolls)).toEqual([true, false]);
  expect(loginLayout(login, appearance, true).scrolls).toBe(true);
});

test('the action column keeps its side insets and its largest width', () => {
  expect([320, 407, 1180].map(getAuthEntryCtaWidth)).toEqual([244, 331, 331]);
});
