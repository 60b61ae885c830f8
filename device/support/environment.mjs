import NativeEnvironment from 'jest-expo/src/preset/nativeEnvironment.js';
import { startPortal } from '../../portal/startPortal.ts';
import { layOut } from '../layout/layOut.ts';

/** The portal, the layout engine and Node's own fetch live outside the sandbox, whose globals are a phone's. */
export default class PhoneEnvironment extends NativeEnvironment {
  async setup() {
    await super.setup();
    this.portal = await startPortal({ seed: 'demo', pace: 'fast' });
    this.global.host = { portal: this.portal, layOut, fetch, AbortController };
  }

  async teardown() {
    await this.portal?.close();
    await super.teardown();
  }
}
