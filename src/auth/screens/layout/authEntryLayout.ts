/*
 * The layout of the signed-out screens. The design assumes a window 896 points high and is scaled from there.
 * The brand is at the same height on every screen, so that it doesn't move while the screens fade into each other.
 * "Fill" is the area below the top row; its height is 0 while unknown, and all tops are measured from its top.
 */
import type { AppTheme } from '@/theme/appTheme';

type AuthEntryTokens = AppTheme['colors']['authEntry'];

export const BASE_LAYOUT_HEIGHT = 896;
export const BRAND_ANCHOR_Y = 300;
export const CTA_BOTTOM_GUTTER = 188;
export const CTA_MAX_WIDTH = 331;
export const CTA_SIDE_INSET = 38;
export const MIN_BRAND_CTA_GAP = 12;
export const AUTH_ENTRY_TOP_ROW_MIN_HEIGHT = 58;
export const AUTH_ENTRY_BACK_LEADING_INSET = 8;
export const COMPACT_SCROLL_PADDING_TOP = 24;
export const COMPACT_SCROLL_PADDING_BOTTOM_EXTRA = 24;
export const HUB_GAP_SIGNUP_TO_DIVIDER = 21;
export const AUTH_ENTRY_DIVIDER_ROW_MIN_HEIGHT = 13;
export const HUB_GAP_AFTER_DIVIDER = 20;
export const HUB_GAP_ENTERPRISE_TO_LOGIN = 20;

export const GAP_AFTER_PILL = 20;
export const GAP_AFTER_DIVIDER = 16;
export const CONTINUE_LABEL_APPROX_HEIGHT = 22;
export const GAP_AFTER_CONTINUE = 10;
export const SOCIAL_SIZE = 56;
export const SOCIAL_GAP = 12;
export const GAP_BEFORE_LEGAL = 20;
export const LEGAL_BLOCK_APPROX_HEIGHT = 56;
export const ERROR_BANNER_RESERVE_HEIGHT = 66;
export const GAP_HEADING_TO_ACTION = 24;
export const DIRECT_LOGIN_FORM_EXTRA_HEIGHT = 172;

export type WindowMeasures = {
  ae: AuthEntryTokens;
  ctaBottomGutter: number;
  fillHeight: number;
  insetsTop: number;
  topRowHeight: number;
  windowHeight: number;
};

type BrandLayout = { brandTop: number; useCompactLayout: boolean };

const scaleToWindow = (length: number, windowHeight: number) =>
  Math.round((length * windowHeight) / BASE_LAYOUT_HEIGHT);

export function getCtaBottomGutter(windowHeight: number, insetsBottom: number): number {
  return scaleToWindow(CTA_BOTTOM_GUTTER, windowHeight) + insetsBottom;
}

export function getAuthEntryCtaWidth(windowWidth: number): number {
  return Math.min(CTA_MAX_WIDTH, windowWidth - 2 * CTA_SIDE_INSET);
}

export function getAuthBrandStackHeight(ae: AuthEntryTokens): number {
  return ae.logoHeight + ae.brandGap + ae.wordmarkHeight;
}

export function getHubTaglineCollisionHeight(ae: AuthEntryTokens): number {
  return ae.taglineMarginTop + 2 * ae.taglineLineHeight;
}

export function getApproxHubCtaBlockHeight(pillHeight: number): number {
  const divider = HUB_GAP_SIGNUP_TO_DIVIDER + AUTH_ENTRY_DIVIDER_ROW_MIN_HEIGHT + HUB_GAP_AFTER_DIVIDER;
  return 3 * pillHeight + divider + HUB_GAP_ENTERPRISE_TO_LOGIN;
}

/** The height includes the providers even when none is offered, so that nothing moves when the portal's list arrives. */
export function approxAuthEntryProviderBlockHeight(pillHeight: number, hasErrorBanner: boolean): number {
  const divider = GAP_AFTER_PILL + AUTH_ENTRY_DIVIDER_ROW_MIN_HEIGHT + GAP_AFTER_DIVIDER;
  const providers = CONTINUE_LABEL_APPROX_HEIGHT + GAP_AFTER_CONTINUE + 2 * SOCIAL_SIZE + SOCIAL_GAP;
  const legal = GAP_BEFORE_LEGAL + LEGAL_BLOCK_APPROX_HEIGHT;
  return pillHeight + divider + providers + legal + (hasErrorBanner ? ERROR_BANNER_RESERVE_HEIGHT : 0);
}

export function computeAuthBrandTop(
  input: WindowMeasures & {
    bottomReservedHeight: number;
    collisionBelowWordmark: number;
    compactFullBrandHeight: number;
  },
): BrandLayout {
  const headerOffset = input.insetsTop + Math.max(input.topRowHeight, AUTH_ENTRY_TOP_ROW_MIN_HEIGHT);
  const wantedTop = Math.max(0, scaleToWindow(BRAND_ANCHOR_Y, input.windowHeight) - headerOffset);
  if (input.fillHeight <= 0) return { brandTop: wantedTop, useCompactLayout: false };

  const room = input.fillHeight - input.ctaBottomGutter - input.bottomReservedHeight;
  const brandHeight = getAuthBrandStackHeight(input.ae) + input.collisionBelowWordmark;
  const lowestTop = room - MIN_BRAND_CTA_GAP - brandHeight;
  return {
    brandTop: Math.max(0, Math.min(wantedTop, lowestTop)),
    useCompactLayout: room < input.compactFullBrandHeight + MIN_BRAND_CTA_GAP,
  };
}

export function computeHubAuthEntryBrandLayout(measures: WindowMeasures): BrandLayout {
  const taglineHeight = getHubTaglineCollisionHeight(measures.ae);
  return computeAuthBrandTop({
    ...measures,
    bottomReservedHeight: getApproxHubCtaBlockHeight(measures.ae.pillMinHeight),
    collisionBelowWordmark: taglineHeight,
    compactFullBrandHeight: getAuthBrandStackHeight(measures.ae) + taglineHeight,
  });
}

export function computeHubBrandAnchorTop(measures: WindowMeasures): number {
  return computeHubAuthEntryBrandLayout(measures).brandTop;
}

/** For a screen with the brand, a heading under it and an action column that is placed from its top. */
export function computeHeadedActionLayout(
  input: WindowMeasures & { insetsBottom: number; headingHeight: number; actionHeight: number },
): { brandTop: number; actionTop: number; scrolls: boolean } {
  const { fillHeight, actionHeight } = input;
  const brandTop = computeHubBrandAnchorTop(input);
  const belowHeading = brandTop + getAuthBrandStackHeight(input.ae) + input.headingHeight + GAP_HEADING_TO_ACTION;
  if (fillHeight <= 0) return { brandTop, actionTop: belowHeading, scrolls: false };

  const actionTop = Math.max(belowHeading, fillHeight - input.ctaBottomGutter - actionHeight);
  return { brandTop, actionTop, scrolls: actionTop + actionHeight > fillHeight - input.insetsBottom };
}
