import { randomUUID } from 'node:crypto';
import type { Faults } from '../control/Faults.ts';
import type { EventStream } from '../http/EventStream.ts';
import { Refusal } from '../http/reply.ts';
import type { Pace } from '../Pace.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { isoNow, omit, type JsonRecord } from '../values.ts';
import { isActive, type ItemDetails, type Run, type RunType } from './MediaRecords.ts';
import { serializeRun } from './serializeRun.ts';

const MAX_ACTIVE_RUNS = 3;
const STEP_MS = { natural: 800, fast: 120 };
const FAILS_AT_PERCENT = 50;

export const CRAWL = { percentPerStep: 1, stepMs: 2000 };

/** Starts runs, advances them on timers and reports each change to the owner's open streams. */
export class MediaRuns {
  readonly #timers = new Map<string, NodeJS.Timeout>();
  readonly #streams = new Map<EventStream, AccountData>();
  readonly #faults: Faults;
  readonly #pace: Pace;
  readonly #log: (line: string) => void;

  constructor(faults: Faults, pace: Pace, log: (line: string) => void) {
    this.#faults = faults;
    this.#pace = pace;
    this.#log = log;
  }

  start(data: AccountData, type: RunType, details: ItemDetails, count = 1): Run {
    const runs = data.media.runs.all().filter((run) => !run.isArchived);
    if (runs.filter(isActive).length >= MAX_ACTIVE_RUNS) throw new Refusal(429, 'Too many active runs');

    const prompt = details.prompt ?? '';
    const isRetry = runs.some((run) => run.status === 'failed' && run.details.prompt === prompt);
    const speed = /\bslow\b/i.test(prompt) ? CRAWL : { percentPerStep: 10, stepMs: STEP_MS[this.#pace] };
    const course = { ...speed, fails: this.#faults.take('run-fails') || (/\berror\b/i.test(prompt) && !isRetry) };
    const run: Run = { id: randomUUID(), type, status: 'pending', progress: 0, createdAt: isoNow(), details, count };
    return this.save(data, { ...run, course });
  }

  /** Stores the run, reports it and keeps it going. */
  save(data: AccountData, run: Run): Run {
    data.media.runs.set(run.id, run);
    const report = serializeRun(run);
    if (this.#faults.take('run-event-without-id')) this.broadcast(data, omit(report, ['id']));
    if (!run.isArchived) this.broadcast(data, report);
    if (run.status === 'completed' && this.#faults.take('run-event-goes-back')) {
      this.broadcast(data, { id: run.id, type: run.type, status: 'processing', progress: 90 });
    }
    return this.keepGoing(data, run);
  }

  /** Seeded runs, and those of an earlier start of the portal, have no timer until somebody reads them. */
  keepGoing(data: AccountData, run: Run): Run {
    if (!run.course || !isActive(run) || this.#timers.has(run.id)) return run;
    const timer = setTimeout(() => {
      this.#timers.delete(run.id);
      // A full disk would otherwise end the whole process from this timer.
      try {
        this.#advance(data, run.id);
      } catch (error) {
        this.#log(`A media run could not be stored: ${String(error)}`);
      }
    }, run.course.stepMs);
    this.#timers.set(run.id, timer.unref());
    return run;
  }

  complete(data: AccountData, run: Run): void {
    const { type, details } = run;
    const completedAt = isoNow();
    const outputIds: string[] = [];
    if (type !== 'model3d' && !this.#faults.take('run-without-output')) {
      outputIds.push(...Array.from({ length: run.count }, () => randomUUID()));
      for (const id of outputIds) data.media.items.set(id, { ...details, id, type, createdAt: completedAt });
    }
    this.save(data, { ...run, status: 'completed', progress: 100, completedAt, outputIds });
  }

  listen(data: AccountData, events: EventStream): void {
    this.#streams.set(events, data);
    events.onClose(() => this.#streams.delete(events));
  }

  broadcast(data: AccountData, record: JsonRecord): void {
    for (const [events, owner] of this.#streams) if (owner === data) events.send('run-update', record);
  }

  countStreams(): number {
    return this.#streams.size;
  }

  clear(): void {
    for (const timer of this.#timers.values()) clearTimeout(timer);
    this.#timers.clear();
    for (const events of this.#streams.keys()) events.close();
  }

  #advance(data: AccountData, id: string): void {
    const run = data.media.runs.get(id);
    if (!run?.course || !isActive(run)) return;
    const progress = run.progress + run.course.percentPerStep;
    if (run.status === 'pending') {
      this.save(data, { ...run, status: 'processing', startedAt: isoNow() });
    } else if (run.course.fails && progress >= FAILS_AT_PERCENT) {
      this.save(data, { ...run, status: 'failed', error: 'The provider could not finish this generation' });
    } else if (progress >= 100) {
      this.complete(data, run);
    } else {
      this.save(data, { ...run, progress });
    }
  }
}
