import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { PlaybackError } from '@/platform/audio/PlaybackError';

export function playbackFailureText(error: unknown, fallback: string): string {
  if (!(error instanceof PlaybackError)) return failureText(error, fallback);
  return error.reason === 'refused' ? translate('common.ui.player.refused') : fallback;
}
