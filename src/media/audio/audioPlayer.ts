/*
 * The app's one audio player: a new clip replaces the old one. Every play and every stop raises the generation, and the
 * latest of them wins: a play that finds the generation raised after a wait returns nothing and touches nothing.
 * Whoever shows a clip as playing subscribes, and asks `clipStatus` what has become of it: the system pauses and
 * resumes the player too, as for a call.
 */
import { createListeners } from '@/api/listeners';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { resolveClipEndedAction, type PlaybackAdvancePolicy } from '@/core/media/files/playbackAdvance';
import { audio, type ClipPlayer } from '@/platform/audio/audio';
import { logWarning } from '@/platform/log';
import { screenAwake } from '@/platform/screenAwake/screenAwake';

export type AudioHandle = Pick<ClipPlayer, 'pause' | 'play' | 'remove' | 'seekTo'>;

/** One play request: its address, and the generation right after `playAudioUrl` was called. */
export type Clip = { uri: string; generation: number };

let player: ClipPlayer | undefined;
let creation: Promise<ClipPlayer> | undefined;
let activeHandle: AudioHandle | undefined;
let activeUrl: string | undefined;
let isPaused = false;
let positionSeconds = 0;
let generation = 0;
let endCallback: (() => void) | undefined;
let advancePolicy: PlaybackAdvancePolicy | undefined;
const listeners = createListeners<void>();

/** The listener runs when a clip is started, replaced, stopped or has ended, and when the system pauses or resumes it. */
export const subscribeToActiveAudio = listeners.add;

// Whoever listens doesn't touch the phone. It would soon lock itself, which ends the clip.
listeners.add(() => screenAwake.keep(activeUrl !== undefined && !isPaused));

export const getActivePlaybackSeconds = () => positionSeconds;
export const getActiveAudioUrl = () => activeUrl;
export const getPlaybackGeneration = () => generation;
export const isNativePlayerPlaying = () => player?.isPlaying() ?? false;

/** Undefined once the clip was replaced, stopped or has ended. The generation tells two cards of one track apart. */
export function clipStatus(clip: Clip | undefined): 'playing' | 'paused' | undefined {
  if (!clip || clip.uri !== activeUrl || clip.generation !== generation) return undefined;
  return isPaused ? 'paused' : 'playing';
}

export function setAudioPlaybackEndCallback(callback: (() => void) | undefined): void {
  endCallback = callback;
}

export function setPlaybackAdvancePolicy(policy: PlaybackAdvancePolicy | undefined): void {
  advancePolicy = policy;
}

function activate(uri: string | undefined, seconds: number): void {
  activeUrl = uri;
  positionSeconds = seconds;
  listeners.emit();
}

/** For a step that no caller awaits: when it fails, the stop tells the subscribers that nothing sounds. */
function stopOnFailure(step: () => Promise<void> | undefined): void {
  const ticket = generation;
  (async () => step())().catch((error: unknown) => {
    logWarning('audioPlayer', 'Playback failed', error);
    if (ticket === generation) stopActiveAudio();
  });
}

function handleClipEnd(): void {
  const policy = advancePolicy;
  const action = resolveClipEndedAction(policy);
  const handle = activeHandle;
  if (action === 'replay' && handle) {
    const ticket = generation;
    positionSeconds = 0;
    stopOnFailure(() => handle.seekTo(0).then(() => (ticket === generation ? handle.play() : undefined)));
  } else {
    activate(undefined, 0);
  }
  if (action) policy?.onAction(action);
  else endCallback?.();
}

function handlePlayingChange(isPlaying: boolean): void {
  if (activeUrl) {
    isPaused = !isPlaying;
    listeners.emit();
  } else if (isPlaying) {
    // The player still holds a stopped clip, which a media key would start with no button left to stop it.
    player?.pause();
  }
}

function obtainPlayer(): Promise<ClipPlayer> {
  creation ??= audio
    .createPlayer({
      onTime: (seconds) => (positionSeconds = seconds),
      onPlayingChange: handlePlayingChange,
      onEnd: handleClipEnd,
      onFailure: stopActiveAudio,
    })
    .then(
      (created) => (player = created),
      (error: unknown) => {
        creation = undefined;
        throw error;
      },
    );
  return creation;
}

/** Called within the tap for a clip that has yet to be fetched: a browser may refuse sound from a player created later. */
export function preparePlayer(): void {
  // The play that follows tries again, and reports its failure.
  obtainPlayer().catch(() => undefined);
}

/** Resolves when the clip sounds or was paused meanwhile, or with nothing when a later play or stop came first. */
export async function playAudioUrl(
  uri: string,
  { startAtSeconds = 0, reusePlayer = true } = {},
): Promise<AudioHandle | undefined> {
  const ticket = ++generation;
  isPaused = false;
  const handle = await obtainPlayer();
  if (ticket !== generation) return undefined;
  activeHandle = handle;
  try {
    const keepsSource = reusePlayer && uri === activeUrl;
    if (!keepsSource) handle.replace(uri);
    activate(uri, keepsSource && startAtSeconds <= 0 ? positionSeconds : startAtSeconds);
    if (startAtSeconds > 0) await handle.seekTo(startAtSeconds);
    if (ticket === generation && !isPaused) await handle.play();
  } catch (error) {
    if (ticket !== generation) return undefined;
    // Left as the active address, the clip would not be loaded again by the next play.
    stopActiveAudio();
    throw error;
  }
  return ticket === generation ? handle : undefined;
}

export function pauseActiveAudio(): void {
  isPaused = true;
  activeHandle?.pause();
  // A clip that doesn't sound yet reports no pause, so the listeners are told here.
  listeners.emit();
}

export function resumeActiveAudio(): void {
  isPaused = false;
  listeners.emit();
  stopOnFailure(() => activeHandle?.play());
}

export async function seekActiveAudio(seconds: number): Promise<void> {
  const target = Math.max(0, seconds);
  const ticket = generation;
  await activeHandle?.seekTo(target);
  if (ticket === generation) positionSeconds = target;
}

export function stopActiveAudio(): void {
  generation += 1;
  player?.pause();
  // The next play loads its clip anew, so a failed rewind does no harm.
  player?.seekTo(0).catch(() => undefined);
  activeHandle = undefined;
  activate(undefined, 0);
}

onSessionEnd(stopActiveAudio);
