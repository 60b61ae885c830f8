import { logWarning } from '@/platform/log';
import { systemBrowser } from '@/platform/systemBrowser/systemBrowser';
import { takesPress } from '@/ui/press/doubleTapGuard';
import type { PressEvent } from '@/ui/press/readTap';

/** With `href` a browser renders an anchor, which the keyboard can reach and whose address can be copied. */
export function linkProps(href: string) {
  function onPress(event: PressEvent & { preventDefault: () => void }) {
    event.preventDefault();
    if (!takesPress(event)) return;
    systemBrowser.open(href).catch(() => logWarning('messages', 'No app opened a link'));
  }
  return { role: 'link', href, hrefAttrs: { target: '_blank', rel: 'noopener noreferrer' }, onPress } as const;
}
