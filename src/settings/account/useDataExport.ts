/** The session's one export. It outlives its screen, which shows how it stands or ended when the user comes back. */
import { create } from 'zustand';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import type { ExportProgress } from '@/core/data-export/runDataExport';
import { type ExportResult, exportUserData } from './exportUserData';

type ExportRun =
  | { status: 'idle' }
  | { status: 'running'; progress: ExportProgress }
  | ({ status: 'done' } & ExportResult)
  | { status: 'error'; error: unknown };

const IDLE: ExportRun = { status: 'idle' };

export const useDataExport = create<{ run: ExportRun }>(() => ({ run: IDLE }));

/** Does nothing while an export runs. */
export async function startDataExport(): Promise<void> {
  if (useDataExport.getState().run.status === 'running') return;
  const sessionEnded = sessionSignal();
  const show = (run: ExportRun) => {
    if (!sessionEnded.aborted) useDataExport.setState({ run });
  };
  try {
    // The first report comes before anything is awaited, so a double tap finds the export running.
    const result = await exportUserData((progress) => show({ status: 'running', progress }));
    if (result) show({ status: 'done', ...result });
  } catch (error) {
    show({ status: 'error', error });
  }
}

onSessionEnd(() => useDataExport.setState({ run: IDLE }));
