import { router, type Href } from 'expo-router';

const pathOf = (href: Href) => (typeof href === 'string' ? href : href.pathname).replace(/\/\(\w+\)/, '');

/** Unlike the router, a browser with the Navigation API still knows the previous page after a reload. */
function previousPath(): string | undefined {
  const { navigation }: Partial<typeof globalThis> = globalThis;
  const index = navigation?.currentEntry?.index ?? 0;
  const previous = navigation?.entries()[index - 1];
  // Going back to another page load would load the app again.
  return previous?.sameDocument && previous.url ? new URL(previous.url).pathname : undefined;
}

/** Without a screen to go back to, `fallback` takes this one's place, unless the history holds it already. */
export function goBackOr(fallback: Href): void {
  if (router.canGoBack()) router.back();
  else if (previousPath() === pathOf(fallback)) history.back();
  else router.replace(fallback);
}
