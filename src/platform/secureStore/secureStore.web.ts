/**
 * A browser has no keychain. Entries are sealed with AES-GCM under a key that scripts can use but not export;
 * key and entries live in IndexedDB. Each entry is bound to its name, so that one can't be passed off as another.
 * Operations run in the order of their calls: sealing takes time, and a removal must not be overtaken by the
 * write before it.
 */
import type { SecureStore } from './secureStore';

const DATABASE = 'brimora-secure-store';
const KEYS = 'keys';
const ENTRIES = 'entries';
const SEALING_KEY = 'sealing';

interface SealedEntry {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

interface Vault {
  database: IDBDatabase;
  key: CryptoKey;
}

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore(KEYS);
      request.result.createObjectStore(ENTRIES);
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

function transact<T>(
  database: IDBDatabase,
  storeName: string,
  mode: IDBTransactionMode,
  operate: (store: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const transaction = database.transaction(storeName, mode);
    const request = operate(transaction.objectStore(storeName));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

async function openVault(): Promise<Vault> {
  if (!globalThis.isSecureContext) throw new Error('Signing in needs a secure (HTTPS) address.');
  const database = await openDatabase();
  const readKey = () => transact<CryptoKey | undefined>(database, KEYS, 'readonly', (keys) => keys.get(SEALING_KEY));

  const stored = await readKey();
  if (stored) return { database, key: stored };

  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  try {
    await transact(database, KEYS, 'readwrite', (keys) => keys.add(key, SEALING_KEY));
    return { database, key };
  } catch (error) {
    // Another tab made its key in the meantime: all tabs must use that one.
    const theirs = await readKey();
    if (!theirs) throw error;
    return { database, key: theirs };
  }
}

let vault: Vault | undefined;
let lastOperation: Promise<unknown> = Promise.resolve();

function withVault<T>(operate: (vault: Vault) => Promise<T>): Promise<T> {
  const result = lastOperation.then(async () => operate((vault ??= await openVault())));
  lastOperation = result.catch(() => undefined);
  return result;
}

const encode = (text: string) => new TextEncoder().encode(text);
const cipher = (name: string, iv: SealedEntry['iv']) => ({ name: 'AES-GCM', iv, additionalData: encode(name) });

export const secureStore: SecureStore = {
  get: (name) =>
    withVault(async ({ database, key }) => {
      const entry = await transact<SealedEntry | undefined>(database, ENTRIES, 'readonly', (all) => all.get(name));
      if (!entry) return null;
      try {
        return new TextDecoder().decode(await crypto.subtle.decrypt(cipher(name, entry.iv), key, entry.data));
      } catch {
        // A damaged entry will never open again; failing here would block every later sign-in.
        return null;
      }
    }),
  set: (name, value) =>
    withVault(async ({ database, key }) => {
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const entry: SealedEntry = { iv, data: await crypto.subtle.encrypt(cipher(name, iv), key, encode(value)) };
      await transact(database, ENTRIES, 'readwrite', (all) => all.put(entry, name));
    }),
  remove: (name) => withVault(({ database }) => transact(database, ENTRIES, 'readwrite', (all) => all.delete(name))),
};
