import { mediaRunKey } from '@/core/media/runs/mediaRun';
import type { MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';

/** Each mounted screen follows the runs by itself, and sees the same end. */
const announced = new Set<string>();

/** Tells a screen reader once how a run has ended. Its card only shows it. */
export function announceRunEnd(run: { type: MediaMarkerType; id: string; status?: unknown }): void {
  const key = mediaRunKey(run);
  if (announced.has(key)) return;
  announced.add(key);
  const end = run.status === 'completed' ? run.type : run.status === 'failed' ? 'failed' : 'cancelled';
  announcer.announce(translate(`common.mediaStudio.runs.ended.${end}`));
}
