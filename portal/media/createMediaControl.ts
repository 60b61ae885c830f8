import { randomUUID } from 'node:crypto';
import type { AccountData } from '../storage/AccountData.ts';
import { copyJson } from '../toJson.ts';
import { isoNow } from '../values.ts';
import { isActive, newestFirst, type ItemDetails, type MediaType, type Run } from './MediaRecords.ts';
import type { MediaRuns } from './MediaRuns.ts';

export type MediaControl = ReturnType<typeof createMediaControl>;

/** Steers the demo account's media from a test. */
export function createMediaControl(runs: MediaRuns, demoData: () => AccountData) {
  return {
    /** Returns the new ids. The last of the items is listed first in the library. */
    addItems(type: MediaType, items: ItemDetails[]): string[] {
      return items.map((details) => {
        const id = randomUUID();
        demoData().media.items.set(id, { ...details, id, type, createdAt: isoNow() });
        return id;
      });
    },
    /** Adds a run, or changes the one with this id, and reports it. Without a `course` it doesn't advance. */
    putRun(fields: Partial<Run>): string {
      const data = demoData();
      const id = fields.id ?? randomUUID();
      const fresh: Run = {
        id,
        type: 'image',
        status: 'processing',
        progress: 0,
        createdAt: isoNow(),
        details: {},
        count: 1,
      };
      return runs.save(data, { ...(data.media.runs.get(id) ?? fresh), ...fields }).id;
    },
    /** Completes every active run at once. */
    finishRuns(): void {
      const data = demoData();
      for (const run of data.media.runs.all().filter(isActive)) runs.complete(data, run);
    },
    readRuns: () => copyJson(newestFirst(demoData().media.runs.all())),
    openStreams: () => runs.countStreams(),
  };
}
