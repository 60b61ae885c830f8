import type { UploadPhase } from '@/core/uploads/types';
import { createNotifier } from './createNotifier';

const PHASES: readonly UploadPhase[] = ['uploading', 'processing', 'complete', 'error'];
const STATE_RANKS = { complete: 3, active: 2, failed: 1, aborted: 0 };
const NO_PERCENTAGE = -1;

export type TrackedUpload = {
  fileName: string;
  phase: UploadPhase;
  /** A percentage, or -1 while the server reports none. */
  progress: number;
  message: string;
  /** The registry itself never sets "aborted". */
  state: keyof typeof STATE_RANKS;
  error?: string;
};

type UploadUpdate = { phase: string; progress: number; message?: string };

export const UPLOAD_READY = { phase: 'complete', progress: 100, message: 'Ready' } as const;

/** Of two records for one file the more successful one counts, and the later one when they are level. */
export function preferredUpload(earlier: TrackedUpload | undefined, later: TrackedUpload): TrackedUpload {
  return earlier && STATE_RANKS[earlier.state] > STATE_RANKS[later.state] ? earlier : later;
}

function updated(earlier: TrackedUpload | undefined, update: UploadUpdate): Omit<TrackedUpload, 'fileName'> {
  const phase = PHASES.find((known) => known === update.phase) ?? 'processing';
  return {
    ...earlier,
    phase,
    progress: phase === 'processing' && update.progress <= 0 ? NO_PERCENTAGE : update.progress,
    message: update.message ?? earlier?.message ?? `${phase} (${update.progress}%)`,
    state: earlier?.state === 'complete' ? 'complete' : 'active',
  };
}

export type UploadSessionRegistry = ReturnType<typeof createConversationUploadSessionRegistry>;

/** The uploads of this run of the client, by conversation. A call that lacks an id or a name does nothing. */
export function createConversationUploadSessionRegistry() {
  const { subscribe, notify } = createNotifier();
  const inFlight = new Map<string, number>();
  const uploads = new Map<string, Map<string, TrackedUpload>>();

  const inFlightCount = (id: string): number => inFlight.get(id) ?? 0;
  const listFileUploads = (id: string): TrackedUpload[] => [...(uploads.get(id)?.values() ?? [])];
  const getFileUpload = (id: string, fileName: string) => uploads.get(id)?.get(fileName);

  function addInFlight(id: string, difference: number): void {
    const count = inFlightCount(id) + difference;
    if (count > 0) inFlight.set(id, count);
    else inFlight.delete(id);
  }

  function countUpload(id: string, difference: number): void {
    if (!id) return;
    addInFlight(id, difference);
    notify();
  }

  function put(id: string, upload: TrackedUpload): void {
    uploads.set(id, (uploads.get(id) ?? new Map()).set(upload.fileName, upload));
  }

  function track(id: string, fileName: string, upload: Omit<TrackedUpload, 'fileName'>): void {
    if (!id || !fileName) return;
    put(id, { ...upload, fileName });
    notify();
  }

  function rekeyConversationSessions(fromId: string, toId: string): void {
    if (!fromId || !toId || fromId === toId) return;
    addInFlight(toId, inFlightCount(fromId));
    inFlight.delete(fromId);
    for (const moved of listFileUploads(fromId)) put(toId, preferredUpload(getFileUpload(toId, moved.fileName), moved));
    uploads.delete(fromId);
    notify();
  }

  function reset(): void {
    inFlight.clear();
    uploads.clear();
    notify();
  }

  return {
    begin: (id: string) => countUpload(id, 1),
    end: (id: string) => countUpload(id, -1),
    inFlightCount,
    hasActiveFileUploads: (id: string) => listFileUploads(id).some(({ state }) => state === 'active'),
    listFileUploads,
    getFileUpload,
    startFileUpload: (id: string, fileName: string) =>
      track(id, fileName, { phase: 'processing', progress: NO_PERCENTAGE, message: 'Queued', state: 'active' }),
    updateFileUpload: (id: string, fileName: string, update: UploadUpdate) =>
      track(id, fileName, updated(getFileUpload(id, fileName), update)),
    completeFileUpload: (id: string, fileName: string) => track(id, fileName, { ...UPLOAD_READY, state: 'complete' }),
    failFileUpload: (id: string, fileName: string, message: string) =>
      track(id, fileName, { phase: 'error', progress: 0, message, error: message, state: 'failed' }),
    rekeyConversationSessions,
    subscribe,
    reset,
  };
}
