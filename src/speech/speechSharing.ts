import type { ChatMessage } from '@/core/messages/types';
import { buildMessageTtsCacheKey, buildTtsFileName, isSameTtsMessage } from '@/core/speech/speechKeys';
import { translate } from '@/i18n/translate';
import { fileSharing } from '@/platform/files/fileSharing';
import { logWarning } from '@/platform/log';
import { ttsSettings, useTtsSession, type OnSpeechError } from './speechPlayback';
import { rehydrateTtsFileIfPresent, TTS_MIME_TYPE } from './ttsFileCache';

let openShareSheets = 0;

export const isSharingSpeech = () => openShareSheets > 0;

function findSpeechFile(message: ChatMessage, position: number): string | undefined {
  const { voice, model, speed } = ttsSettings();
  const own = rehydrateTtsFileIfPresent(buildMessageTtsCacheKey(message, position, voice, model, speed));
  if (own) return own;
  // Speech that began before the answer had its node id is cached under another key.
  const { cacheKey, contentSignature } = useTtsSession.getState();
  const isSame = isSameTtsMessage(contentSignature, message, voice, model, speed);
  return isSame ? rehydrateTtsFileIfPresent(cacheKey) : undefined;
}

export function hasCachedMp3ForMessage(message: ChatMessage, position: number): boolean {
  return findSpeechFile(message, position) !== undefined;
}

export async function shareMessageMp3(message: ChatMessage, position: number, onError: OnSpeechError): Promise<void> {
  const uri = findSpeechFile(message, position);
  if (!uri) return onError(translate('common.chat.messageActions.ttsDownloadRequiresListen'));
  const name = buildTtsFileName(message, position);
  openShareSheets += 1;
  try {
    if (!(await fileSharing.isAvailable())) throw new Error('This device has no share sheet.');
    await fileSharing.shareFile(uri, { mimeType: TTS_MIME_TYPE, dialogTitle: name, downloadName: name });
  } catch (error) {
    logWarning('speech', 'Sharing failed', error);
    onError(translate('common.chat.messageActions.ttsDownloadFailed'));
  } finally {
    openShareSheets -= 1;
  }
}
