/*
 * A browser notices nothing when one screen takes another's place. This names the new one in the page's title and
 * moves the focus as a page load would: to the heading of a screen that opens, and back to where it was on one that
 * comes back. A field that the screen focuses itself keeps the focus.
 */
import { useRootNavigationState, useSegments } from 'expo-router';
import { useEffect, useMemo, useRef } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { focusComposer, isComposerNext } from './composerFocus.web';
import { isFieldShown, isShown, retryOnDomChange } from './retryOnDomChange.web';
import { screenTitleKey } from './screenTitle';

const APP_NAME = 'Brimora';

/** On a screen, not in the sidebar that leads from one to another. */
let lastFocused: Element | undefined;
document.addEventListener('focusin', ({ target }) => {
  if (target instanceof Element && target.closest('main')) lastFocused = target;
});

/** Among several the last is the newest, since the stack puts each screen behind the others in the page. */
const shownHeading = () =>
  [...document.querySelectorAll<HTMLElement>('#root h1:not([data-answer] *)')].findLast(isShown);

function focusHeading(heading: HTMLElement): void {
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}

type Navigation = { routes: { key?: string; state?: Navigation }[]; index?: number };

/** Addresses can't tell screens apart: two may share a path, and other params needn't mean another screen. */
function keyOfShownScreen({ routes, index = 0 }: Navigation): string | undefined {
  const shown = routes[index];
  return shown?.state ? keyOfShownScreen(shown.state) : shown?.key;
}

function useFocusOfScreens(): void {
  const screen = keyOfShownScreen(useRootNavigationState());
  // Read while the screen that is left is still the shown one, and the next one hasn't focused a field yet.
  // oxlint-disable-next-line react/exhaustive-deps
  const left = useMemo(() => ({ heading: shownHeading(), focused: lastFocused }), [screen]);
  const shown = useRef(screen);
  const places = useRef(new Map<string | undefined, Element>());

  useEffect(() => {
    if (shown.current === screen) return;
    if (left.focused) places.current.set(shown.current, left.focused);
    shown.current = screen;
    for (const [key, element] of places.current) if (!element.isConnected) places.current.delete(key);
    if (isComposerNext()) return retryOnDomChange(focusComposer);
    const place = places.current.get(screen);

    return retryOnDomChange(() => {
      if (place instanceof HTMLElement && isShown(place)) {
        place.focus({ preventScroll: true });
        return true;
      }
      if (isFieldShown(document.activeElement)) return true;
      const heading = shownHeading();
      if (!heading || heading === left.heading) return false;
      focusHeading(heading);
      return true;
    });
  }, [screen, left]);
}

export function usePageTitleAndFocus(): void {
  const { t } = useTranslation();
  const key = screenTitleKey(useSegments());
  const title = key ? `${t(key, { defaultValue: APP_NAME })} – ${APP_NAME}` : APP_NAME;
  useEffect(() => {
    // Waits for the router to change the browser's history, or the last screen's entry would get this title.
    const timer = setTimeout(() => (document.title = title));
    return () => clearTimeout(timer);
  }, [title]);
  useFocusOfScreens();
}
