import type { SecureKey } from '@/platform/secureStore/secureKeys';

/** The secure store as it was last read, and refreshed tokens that the device was too full to store there. */
export type RememberedSecrets = { stored: Partial<Record<SecureKey, string | null>>; unstored?: string };

/** With "notStored", a tab has found no stored session any more, and the others had better look, too. */
export type SessionChange = 'signedIn' | 'signedOut' | 'notStored' | RememberedSecrets;

/** The other browser tabs of the app, which share its stored session. A device runs one instance, and has none. */
export interface BrowserTabs {
  /** Tells the other tabs, not this one. */
  announce(change: SessionChange): void;
  /** Returns the function that unsubscribes. */
  subscribe(listener: (change: SessionChange) => void): () => void;
  /** Runs `task` while no other tab runs one of the same name. */
  exclusively<T>(name: string, task: () => Promise<T>): Promise<T>;
  /** The name of this tab, until it is closed or reloaded. */
  ownName(): string;
  /** Tells whether the tab of that name is still there. */
  isOpen(name: string): Promise<boolean>;
  /** How many open tabs can have a place of their own. */
  most: number;
  /**
   * Gives this tab the first of these places that no other open tab has, in exchange for the one it had. After a reload
   * it begins with the same one again.
   */
  claim(places: string[]): Promise<string | undefined>;
  /** The chat that this tab showed before a reload, "" for a new one, and null in a tab that has just been opened. */
  recallChat(): string | null;
  rememberChat(id: string): void;
  /** Starts this tab afresh from what is stored. */
  restart(): void;
}

export const browserTabs: BrowserTabs = {
  announce() {},
  subscribe: () => () => {},
  exclusively: (_name, task) => task(),
  ownName: () => 'device',
  isOpen: async () => false,
  most: 1,
  claim: async ([place]) => place,
  recallChat: () => null,
  rememberChat() {},
  restart() {},
};
