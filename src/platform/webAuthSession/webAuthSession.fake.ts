import { SignInFailure } from '@/core/auth/SignInFailure';
import { defineFake } from '@/platform/fakes';
import type { WebAuthSession, WebAuthWindow } from './webAuthSession';

export const fakeWebAuthSession = defineFake(() => ({
  blocked: false,
  remembersLastPerson: false,
  openWindows: 0,
  /** What the person does in the window; by default they close it. */
  respond: (async () => ({ type: 'cancelled' })) as WebAuthWindow['authenticate'],
}));

export const webAuthSession: WebAuthSession = {
  get remembersLastPerson() {
    return fakeWebAuthSession.remembersLastPerson;
  },
  begin() {
    if (fakeWebAuthSession.blocked) throw new SignInFailure('windowBlocked');
    fakeWebAuthSession.openWindows += 1;
    return {
      authenticate: (url, callbackUrl) => fakeWebAuthSession.respond(url, callbackUrl),
      close: () => void (fakeWebAuthSession.openWindows -= 1),
    };
  },
};
