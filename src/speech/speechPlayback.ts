/*
 * Reads one answer aloud at a time: the portal makes an MP3, which is downloaded whole, cached and handed to the shared
 * player. The latest start wins; an older one that finishes its download only leaves its file in the cache.
 */
import { create } from 'zustand';
import { downloadFile } from '@/api/client/downloadFile';
import { queryClient } from '@/api/queryClient';
import { createTtsStreamSession } from '@/api/services/speech';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { publicConfigQuery } from '@/api/sharedQueries';
import type { ChatMessage } from '@/core/messages/types';
import type { MessageAudioState } from '@/core/speech/resolveTtsPillMode';
import {
  buildMessageTtsCacheKey,
  buildTtsContentSignature,
  buildTtsFileName,
  resolveMessageTrackId,
  resolveTtsDefaults,
  speechTextOf,
  type TtsDefaults,
} from '@/core/speech/speechKeys';
import {
  IDLE_TTS_SESSION,
  resolveAudioStateForMessage,
  resolveTogglePlaybackAction,
} from '@/core/speech/speechSession';
import { translate } from '@/i18n/translate';
import {
  clipStatus,
  getPlaybackGeneration,
  pauseActiveAudio,
  playAudioUrl,
  preparePlayer,
  resumeActiveAudio,
  stopActiveAudio,
  subscribeToActiveAudio,
  type Clip,
} from '@/media/audio/audioPlayer';
import { playbackFailureText } from '@/media/audio/playbackFailureText';
import { isUnplayableFile } from '@/platform/audio/PlaybackError';
import { deleteTtsFileForCacheKey, rehydrateTtsFileIfPresent, writeTtsFile } from './ttsFileCache';

/** Receives a text for the user. */
export type OnSpeechError = (text: string) => void;

export const useTtsSession = create(() => IDLE_TTS_SESSION);
const { getState: session, setState: setSession } = useTtsSession;

let startCount = 0;
let clip: Clip | undefined;

export function ttsSettings(): TtsDefaults {
  const tts = queryClient.getQueryData(publicConfigQuery.queryKey)?.tts;
  return resolveTtsDefaults({ voice: tts?.defaultVoice, model: tts?.defaultModel });
}

export function getAudioStateForMessage(message: ChatMessage): MessageAudioState {
  const { voice, model, speed } = ttsSettings();
  return resolveAudioStateForMessage(session(), message, voice, model, speed);
}

/** Ends the speech. Somebody else's clip plays on. */
export function stopListening(): void {
  const ownsPlayer = clip?.generation === getPlaybackGeneration();
  clip = undefined;
  setSession(IDLE_TTS_SESSION, true);
  if (ownsPlayer) stopActiveAudio();
}

/**
 * Whoever takes answers out of the chat calls this with what is left, since the only button that pauses their speech goes
 * with them.
 */
export function listenOnlyTo(shown: readonly ChatMessage[]): void {
  if (!shown.some((message) => getAudioStateForMessage(message).isActive)) stopListening();
}

function followPlayer(): void {
  const status = clipStatus(clip);
  if (status) setSession({ status });
  else stopListening();
}

async function generateFile(message: ChatMessage, position: number, cacheKey: string): Promise<string> {
  const sessionEnded = sessionSignal();
  const request = { text: speechTextOf(message), ...ttsSettings(), fileName: buildTtsFileName(message, position) };
  const { stream_url: path } = await createTtsStreamSession(request);
  requireSession(sessionEnded);
  if (!path) throw new Error(translate('common.chat.messageActions.ttsFailed'));
  const { bytes } = await downloadFile(path, { accept: 'application/json' });
  return writeTtsFile(cacheKey, bytes);
}

async function playFile(uri: string, isCurrent: () => boolean): Promise<void> {
  setSession({ status: 'starting' });
  const started = playAudioUrl(uri);
  clip = { uri, generation: getPlaybackGeneration() };
  await started;
  if (isCurrent()) followPlayer();
}

async function startSpeech(message: ChatMessage, position: number, onError: OnSpeechError): Promise<void> {
  if (!speechTextOf(message)) return onError(translate('common.chat.messageActions.ttsEmptyContent'));
  preparePlayer();
  const sessionEnded = sessionSignal();
  const { voice, model, speed } = ttsSettings();
  const cacheKey = buildMessageTtsCacheKey(message, position, voice, model, speed);
  const playGeneration = ++startCount;
  const isCurrent = () => session().playGeneration === playGeneration;
  const cached = rehydrateTtsFileIfPresent(cacheKey);
  setSession({
    trackId: resolveMessageTrackId(message, position),
    cacheKey,
    contentSignature: buildTtsContentSignature(message, voice, model, speed),
    status: cached ? 'starting' : 'generating',
    playGeneration,
  });

  try {
    const uri = cached ?? (await generateFile(message, position, cacheKey));
    if (isCurrent()) await playFile(uri, isCurrent);
  } catch (error) {
    if (sessionEnded.aborted) return;
    if (isUnplayableFile(error)) deleteTtsFileForCacheKey(cacheKey);
    if (isCurrent()) stopListening();
    onError(playbackFailureText(error, translate('common.chat.messageActions.ttsFailed')));
  }
}

/** `position` is the message's index in the shown list, which stands in for a missing node id. */
export async function togglePlayback(message: ChatMessage, position: number, onError: OnSpeechError): Promise<void> {
  const { status: sessionStatus, contentSignature: sessionContentSignature } = session();
  const action = resolveTogglePlaybackAction({ sessionStatus, sessionContentSignature, message, ...ttsSettings() });
  if (action === 'noopGenerating') return;
  if (action === 'pause' || action === 'resume') {
    setSession({
      trackId: resolveMessageTrackId(message, position),
      status: action === 'pause' ? 'paused' : 'playing',
    });
    return action === 'pause' ? pauseActiveAudio() : resumeActiveAudio();
  }
  if (action === 'switchAndPlay') {
    stopListening();
    stopActiveAudio();
  }
  await startSpeech(message, position, onError);
}

subscribeToActiveAudio(() => {
  const { status } = session();
  if (status === 'playing' || status === 'paused') followPlayer();
});

onSessionEnd(stopListening);
