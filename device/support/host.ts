import type { RunningPortal } from '../../portal/startPortal.ts';

type Device = {
  keychain: Map<string, string>;
  /** What the document picker returns next. */
  pickedDocuments: { uri: string; name: string; mimeType: string; size: number }[];
  /** The files that went to the share sheet. */
  shared: { mimeType?: string; bytes: Uint8Array }[];
  /** The address of the clip that plays. */
  sounding: string | undefined;
};

const sandbox = globalThis as unknown as { host: { portal: RunningPortal }; device: Device };

/** This file's own portal, started by `environment.mjs`. Portal and stores last for a file: one journey in each. */
export const { control } = sandbox.host.portal;

/** The state of the fakes in `device/fakes/`. */
export const { device } = sandbox;
