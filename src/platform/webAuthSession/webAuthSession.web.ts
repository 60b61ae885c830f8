/**
 * A browser can't follow the app's own callback addresses, so the sign-in page posts the address to its opener.
 * Only a message from the very window that was opened, still at the origin it was sent to, is taken.
 */
import { SignInFailure } from '@/core/auth/SignInFailure';
import type { WebAuthResult, WebAuthSession } from './webAuthSession';

const CLOSED_CHECK_MS = 250;

function awaitCallback(popup: Window, origin: string, callbackUrl: string): Promise<WebAuthResult> {
  return new Promise((resolve) => {
    const finish = (result: WebAuthResult) => {
      clearInterval(closedCheck);
      window.removeEventListener('message', onMessage);
      resolve(result);
    };
    const onMessage = ({ source, origin: sender, data }: MessageEvent<unknown>) => {
      if (source !== popup || sender !== origin) return;
      if (typeof data === 'string' && data.startsWith(callbackUrl)) finish({ type: 'success', url: data });
    };
    // A page that posts and closes itself can be seen closed before its message arrives: wait one more round.
    let seenClosed = false;
    const closedCheck = setInterval(() => {
      if (seenClosed) finish({ type: 'cancelled' });
      seenClosed = popup.closed;
    }, CLOSED_CHECK_MS);
    window.addEventListener('message', onMessage);
  });
}

export const webAuthSession: WebAuthSession = {
  // Who is signed in to the portal's own pages means to use that account here, too.
  remembersLastPerson: false,
  begin() {
    const popup = window.open('', '_blank', 'popup,width=480,height=680');
    // A messenger's own browser may have a single window: it returns that one, and would load the blank page there.
    if (popup === window) window.stop();
    if (!popup || popup === window) throw new SignInFailure('windowBlocked');
    return {
      async authenticate(url, callbackUrl) {
        const { protocol, origin } = new URL(url);
        // The blank pop-up shares this page's origin: a "javascript:" address would run with the app's rights.
        if (protocol !== 'https:' && protocol !== 'http:') throw new Error('The sign-in address is not a web address.');
        if (popup.closed) return { type: 'cancelled' };
        popup.location.href = url;
        return awaitCallback(popup, origin, callbackUrl);
      },
      close: () => popup.close(),
    };
  },
};
