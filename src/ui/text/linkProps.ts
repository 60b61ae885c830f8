import { logWarning } from '@/platform/log';
import { systemBrowser } from '@/platform/systemBrowser/systemBrowser';

/** With `href` a browser renders an anchor, which the keyboard can reach and whose address can be copied. */
export function linkProps(href: string) {
  function onPress(event: { preventDefault: () => void }) {
    event.preventDefault();
    systemBrowser.open(href).catch(() => logWarning('messages', 'No app opened a link'));
  }
  return { role: 'link', href, hrefAttrs: { target: '_blank', rel: 'noopener noreferrer' }, onPress } as const;
}
