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

const missingStores = (database: IDBDatabase) =>
  [KEYS, ENTRIES].filter((name) => !database.objectStoreNames.contains(name));

interface SealedEntry {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

interface Vault {
  database: IDBDatabase;
  key: CryptoKey;
}

/** Creates the stores that the database lacks. Without a `version` it opens the database as it is. */
function openDatabase(version?: number): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, version);
    request.onupgradeneeded = () => {
      for (const name of missingStores(request.result)) request.result.createObjectStore(name);
    };
    request.onsuccess = () => {
      const database = request.result;
      // Another tab that repairs the database waits until everybody has closed it.
      database.onversionchange = () => database.close();
      resolve(database);
    };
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

const isSealingKey = (stored: unknown): stored is CryptoKey =>
  stored instanceof CryptoKey && stored.algorithm.name === 'AES-GCM' && stored.usages.length === 2;

/**
 * Returns the stored key, or stores a new one in place of a missing or damaged one. All tabs must use one key, so this
 * is one transaction. A transaction can't wait for a key to be made, so a spare one is made first.
 */
async function obtainKey(database: IDBDatabase): Promise<CryptoKey> {
  const spare = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  return new Promise((resolve, reject) => {
    const transaction = database.transaction(KEYS, 'readwrite');
    const keys = transaction.objectStore(KEYS);
    const lookUp = keys.get(SEALING_KEY);
    let key = spare;
    lookUp.onsuccess = () => {
      if (isSealingKey(lookUp.result)) key = lookUp.result;
      else keys.put(spare, SEALING_KEY);
    };
    transaction.oncomplete = () => resolve(key);
    transaction.onabort = () => reject(transaction.error);
  });
}

async function openVault(): Promise<Vault> {
  let database = await openDatabase();
  if (missingStores(database).length > 0) {
    database.close();
    database = await openDatabase(database.version + 1);
  }
  return { database, key: await obtainKey(database) };
}

let vault: Vault | undefined;
let lastOperation: Promise<unknown> = Promise.resolve();

function withVault<T>(operate: (vault: Vault) => Promise<T>): Promise<T> {
  const attempt = async () => operate((vault ??= await openVault()));
  const result = lastOperation.then(() =>
    attempt().catch(() => {
      // A browser may close the database of a page in the background, and only its next use shows that.
      vault?.database.close();
      vault = undefined;
      return attempt();
    }),
  );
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
