import { existsSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { toJson } from '../toJson.ts';
import { writeFileAtomically } from './writeFileAtomically.ts';

/** Documents of one kind. Reads come from memory; whoever changes a document calls `set` again. */
export type Collection<T> = {
  get(id: string): T | undefined;
  all(): T[];
  set(id: string, document: T): void;
  delete(id: string): boolean;
  clear(): void;
};

/**
 * One JSON file for each document, written at once on every change. A file that can't be read or
 * isn't of its kind is renamed and named in the log, and the rest loads. Without a folder
 * everything lives in memory.
 */
export class DataFolder {
  readonly #root: string | undefined;
  readonly #log: (line: string) => void;

  constructor(root: string | undefined, log: (line: string) => void) {
    this.#root = root;
    this.#log = log;
  }

  has(name: string): boolean {
    return this.#root !== undefined && existsSync(join(this.#root, name));
  }

  collection<T>(name: string, isSound: (value: unknown) => value is T): Collection<T> {
    const folder = this.#root && join(this.#root, name);
    const documents = folder && existsSync(folder) ? this.#load(folder, isSound) : new Map<string, T>();
    const fileOf = (id: string) => folder && join(folder, `${encodeURIComponent(id)}.json`);

    function remove(id: string): boolean {
      const file = fileOf(id);
      if (file && documents.has(id)) rmSync(file, { force: true });
      return documents.delete(id);
    }

    return {
      get: (id) => documents.get(id),
      all: () => [...documents.values()],
      set(id, document) {
        const file = fileOf(id);
        if (file) writeFileAtomically(file, toJson(document));
        documents.set(id, document);
      },
      delete: remove,
      clear() {
        for (const id of documents.keys()) remove(id);
      },
    };
  }

  #load<T>(folder: string, isSound: (value: unknown) => value is T): Map<string, T> {
    const documents = new Map<string, T>();
    for (const name of readdirSync(folder).filter((entry) => entry.endsWith('.json'))) {
      const file = join(folder, name);
      try {
        const value: unknown = JSON.parse(readFileSync(file, 'utf8'));
        if (!isSound(value)) throw new TypeError('Not a document of this kind');
        documents.set(decodeURIComponent(name.slice(0, -'.json'.length)), value);
      } catch {
        const asideName = `${name}.damaged-${Date.now()}`;
        renameSync(file, join(folder, asideName));
        this.#log(`${file} is damaged and was set aside as ${asideName}.`);
      }
    }
    return documents;
  }
}
