import { Accounts } from './auth/Accounts.ts';
import type { Authorization } from './auth/Authorization.ts';
import { Sessions } from './auth/Sessions.ts';
import { Turns } from './chat/Turns.ts';
import { Faults } from './control/Faults.ts';
import { RequestLog } from './control/RequestLog.ts';
import { MediaRuns } from './media/MediaRuns.ts';
import type { Pace } from './Pace.ts';
import { DEFAULT_PUBLIC_CONFIG } from './seed/publicConfig.ts';
import { seedPortal } from './seed/seedPortal.ts';
import { DataFolder } from './storage/DataFolder.ts';
import type { JsonRecord } from './values.ts';

export type PortalSettings = {
  /** Where documents are kept. Absent: in memory only. */
  dataDir?: string;
  /** `empty` has the accounts without their chats. Default `demo`. */
  seed?: 'demo' | 'empty';
  /** How quickly answers and uploads stream. Default `natural`. */
  pace?: Pace;
  log?: (line: string) => void;
};

/** Everything one portal knows. Each route gets it with the request. */
export class Portal {
  readonly pace: Pace;
  readonly log: (line: string) => void;
  readonly accounts: Accounts;
  readonly sessions: Sessions;
  readonly turns: Turns;
  readonly mediaRuns: MediaRuns;
  readonly faults = new Faults();
  readonly requests = new RequestLog();
  /** Sign-ins that wait on the consent page or for the exchange of their code. */
  readonly authorizations = new Map<string, Authorization>();
  /** Known once the portal listens. */
  readonly addresses: { http?: string; https?: string } = {};
  publicConfig: JsonRecord = DEFAULT_PUBLIC_CONFIG;

  readonly #folder: DataFolder;
  readonly #seed: 'demo' | 'empty';
  readonly #closing = new AbortController();

  constructor({ dataDir, seed = 'demo', pace = 'natural', log = () => {} }: PortalSettings) {
    this.pace = pace;
    this.log = log;
    this.#seed = seed;
    this.#folder = new DataFolder(dataDir, log);
    const isFirstStart = !this.#folder.has('accounts');
    this.accounts = new Accounts(this.#folder);
    this.sessions = new Sessions(this.#folder);
    this.turns = new Turns(this.faults, pace, log);
    this.mediaRuns = new MediaRuns(this.faults, pace, log);
    seedPortal(this.accounts, isFirstStart ? seed : 'empty');
  }

  /** Resolves after the time, or never when the portal closes first: nothing runs on a closed portal. */
  wait(ms: number): Promise<void> {
    const { signal } = this.#closing;
    return new Promise((resolve) => {
      setTimeout(() => !signal.aborted && resolve(), ms).unref();
    });
  }

  reset(): void {
    this.turns.clear();
    this.mediaRuns.clear();
    this.faults.clear();
    this.requests.clear();
    this.authorizations.clear();
    this.sessions.clear();
    this.accounts.clear();
    this.publicConfig = DEFAULT_PUBLIC_CONFIG;
    seedPortal(this.accounts, this.#seed);
  }

  close(): void {
    this.#closing.abort();
    this.mediaRuns.clear();
    this.turns.clear();
  }
}
