import { webAuthSession, type WebAuthWindow } from '@/platform/webAuthSession/webAuthSession';

export type Authenticate = WebAuthWindow['authenticate'];

/**
 * Runs a flow that needs the sign-in window. Nothing may be awaited between the tap and this call:
 * a browser opens a pop-up only within the tap. Rejects with a `SignInFailure` when it refuses.
 */
export async function withAuthWindow<T>(flow: (authenticate: Authenticate) => Promise<T>): Promise<T> {
  const authWindow = webAuthSession.begin();
  try {
    return await flow((url, callbackUrl) => authWindow.authenticate(url, callbackUrl));
  } finally {
    authWindow.close();
  }
}
