/** What the portal's policy lets the signed-in user see and change. The server computes it; the app only reads it. */

/** `editable` implies `visible`, and `visible` implies `enabled`. */
export interface UserControlGate {
  enabled: boolean;
  visible: boolean;
  editable: boolean;
}

export interface ControlledField<Value> {
  visible: boolean;
  editable: boolean;
  /** Applies while the user may not edit the setting. */
  value: Value;
}

export interface UserControls {
  orvane: {
    mode: ControlledField<string>;
    patterns: ControlledField<boolean>;
    languages: ControlledField<readonly string[]>;
    regions: ControlledField<readonly string[]>;
  };
  sessionEncryption: UserControlGate;
  webGrounding: UserControlGate & { defaultOn: boolean; allowedSourceIds: readonly string[] };
  workerModel: Pick<UserControlGate, 'visible' | 'editable'>;
  settingsTabs: Record<'apiKeys' | 'connectedServices' | 'support' | 'sharedContent', UserControlGate>;
  connectedServices: Record<'nextcloudUser' | 'office365' | 'imap' | 'externalSources', UserControlGate>;
  support: Record<'bugReports' | 'featureRequests', UserControlGate>;
  account: Record<'selfDeletion' | 'dataExport', UserControlGate>;
  storage: { bulkDelete: UserControlGate };
  preferences: { communications: UserControlGate };
  capabilities: Record<'mcp' | 'tts' | 'externalDataSearch' | 'webGrounding' | 'sessionEncryption', boolean>;
}

const OPEN_FIELD = { visible: true, editable: true };
const OPEN: UserControlGate = { enabled: true, ...OPEN_FIELD };

export const DEFAULT_USER_CONTROLS: UserControls = {
  orvane: {
    mode: { ...OPEN_FIELD, value: 'auto' },
    patterns: { ...OPEN_FIELD, value: false },
    languages: { ...OPEN_FIELD, value: ['en', 'de'] },
    regions: { ...OPEN_FIELD, value: ['GLOBAL', 'US', 'DE'] },
  },
  sessionEncryption: OPEN,
  webGrounding: { ...OPEN, defaultOn: false, allowedSourceIds: [] },
  workerModel: OPEN_FIELD,
  settingsTabs: { apiKeys: OPEN, connectedServices: OPEN, support: OPEN, sharedContent: OPEN },
  connectedServices: { nextcloudUser: OPEN, office365: OPEN, imap: OPEN, externalSources: OPEN },
  support: { bugReports: OPEN, featureRequests: OPEN },
  account: { selfDeletion: OPEN, dataExport: OPEN },
  storage: { bulkDelete: OPEN },
  preferences: { communications: OPEN },
  capabilities: { mcp: true, tts: true, externalDataSearch: true, webGrounding: true, sessionEncryption: true },
};
