import NativeEnvironment from 'jest-expo/src/preset/nativeEnvironment.js';
import { startPortal } from '../../portal/startPortal.ts';
import { layOut } from '../layout/layOut.ts';
import { paint } from '../look/paint.ts';
import { phones } from './phones.mjs';

/** The portal, layout, drawing and Node's own fetch live outside the sandbox, whose globals are a phone's. */
export default class PhoneEnvironment extends NativeEnvironment {
  /** A journey may name another phone than its project's in a comment: `@jest-environment-options {"phone":"small"}`. */
  constructor(config, context) {
    super(config, context);
    const { phone } = config.projectConfig.testEnvironmentOptions;
    if (phone) this.global.phone = phones[this.global.phone.os][phone];
  }

  async setup() {
    await super.setup();
    this.portal = await startPortal({ seed: 'demo', pace: 'fast' });
    this.global.host = { portal: this.portal, layOut, paint, fetch, AbortController };
  }

  async teardown() {
    await this.portal?.close();
    await super.teardown();
  }
}
