import type { RunningPortal } from '../../portal/startPortal.ts';
import type { layOut } from '../layout/layOut.ts';
import type { Phone } from '../layout/tree.ts';
import type { paint } from '../look/paint.ts';

type Device = {
  keychain: Map<string, string>;
  /** What the document picker returns next. */
  pickedDocuments: { uri: string; name: string; mimeType: string; size: number }[];
  /** The address of the photo library's one photo. */
  photo: string | undefined;
  /** The files that went to the share sheet. */
  shared: { mimeType?: string; bytes: Uint8Array }[];
  /** The address of the clip that plays. */
  sounding: string | undefined;
};

type Host = { portal: RunningPortal; layOut: typeof layOut; paint: typeof paint };

const sandbox = globalThis as unknown as { host: Host; device: Device; phone: Phone };

/** What runs outside of Jest's sandbox. */
export const { host, phone } = sandbox;

/**
 * This test file's own portal, started by `environment.mjs`. It and the stores aren't reset within a file, so write one
 * journey in each.
 */
export const { control } = host.portal;

/** The state of the fakes in `device/fakes/`. */
export const { device } = sandbox;
