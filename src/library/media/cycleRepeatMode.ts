import { REPEAT_MODE_SEQUENCE, type RepeatMode } from '@/core/media/files/playbackAdvance';

export function cycleRepeatMode(mode: RepeatMode): RepeatMode {
  return REPEAT_MODE_SEQUENCE[REPEAT_MODE_SEQUENCE.indexOf(mode) + 1] ?? 'off';
}
