import { router, type Href } from 'expo-router';

/** After a reload in a browser there is no screen to go back to; `fallback` then takes this one's place. */
export function goBackOr(fallback: Href): void {
  if (router.canGoBack()) router.back();
  else router.replace(fallback);
}
