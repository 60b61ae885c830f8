import { randomUUID } from 'node:crypto';
import { AccountData } from '../storage/AccountData.ts';
import type { Collection, DataFolder } from '../storage/DataFolder.ts';
import { isRecord } from '../values.ts';

export type Account = {
  id: string;
  email: string;
  firstName: string;
  lastName: string;
  /** Absent for the built-in accounts, which share the demo password. */
  passwordHash?: string;
  /** What the account still needs after the right password, such as a one-time code. */
  hurdle?: 'one-time-code' | 'unverified' | 'recovery';
  lastResendAt?: number;
};

function isAccount(value: unknown): value is Account {
  return isRecord(value) && ['id', 'email', 'firstName', 'lastName'].every((field) => typeof value[field] === 'string');
}

export class Accounts {
  readonly #folder: DataFolder;
  readonly #accounts: Collection<Account>;
  readonly #data = new Map<string, AccountData>();

  constructor(folder: DataFolder) {
    this.#folder = folder;
    this.#accounts = folder.collection('accounts', isAccount);
    // Loaded now, so that a damaged file is named at the start and not at some later request.
    for (const account of this.#accounts.all()) this.dataOf(account);
  }

  get(id: string): Account | undefined {
    return this.#accounts.get(id);
  }

  findByEmail(email: string): Account | undefined {
    const wanted = email.trim().toLowerCase();
    return this.#accounts.all().find((account) => account.email === wanted);
  }

  save(fields: Omit<Account, 'id'> & { id?: string }): Account {
    const account = { ...fields, id: fields.id ?? randomUUID(), email: fields.email.trim().toLowerCase() };
    this.#accounts.set(account.id, account);
    return account;
  }

  dataOf({ id }: Account): AccountData {
    const data = this.#data.get(id) ?? new AccountData(this.#folder, id);
    this.#data.set(id, data);
    return data;
  }

  allData(): AccountData[] {
    return [...this.#data.values()];
  }

  remove(account: Account): void {
    this.dataOf(account).clear();
    this.#data.delete(account.id);
    this.#accounts.delete(account.id);
  }

  clear(): void {
    for (const account of this.#accounts.all()) this.remove(account);
  }
}
