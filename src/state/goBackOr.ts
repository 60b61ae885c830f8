import { router, type Href } from 'expo-router';

/** A screen that was opened by a link may have none to go back to; `fallback` then takes its place. */
export function goBackOr(fallback: Href): void {
  // A slow phone handles two taps on one arrow at once, and `back` would then leave the section below, too.
  if (router.canDismiss()) router.dismiss();
  else if (router.canGoBack()) router.back();
  else router.replace(fallback);
}
