import { defineFake } from '@/platform/fakes';
import type { AuthProxy } from './authProxy';

export const fakeAuthProxy = defineFake(() => ({ isSignedOut: false }));

export const authProxy: AuthProxy = { reloadIfSignedOut: async () => fakeAuthProxy.isSignedOut };
