import { asRecord, asText, trimmedText, type UnknownRecord } from '@/core/values/narrow';

const streamPathOf = (musicId: string) => `/api/music/${musicId}/stream`;

/** Stored addresses of tracks may lack the "/api" in front. */
export function normalizeMediaStreamUrl(value: unknown): string | undefined {
  return trimmedText(value)?.replace(/^\/music\//, '/api/music/');
}

export function getMusicId(run: UnknownRecord, track: UnknownRecord = {}): string | undefined {
  return [run.musicId, run.music_id, track.musicId, track.music_id].map(trimmedText).find(Boolean);
}

/** The run's own address, else the payload's, else one made of the track's id. */
export function resolveMusicAudioPreviewUrl(
  run: UnknownRecord,
  payload: UnknownRecord = {},
  { deriveFromMusicId = true } = {},
): string | null {
  const track = asRecord(payload.music) ?? payload;
  const ofRun = [run.audioDataUrl, run.audio_data, run.audioStreamUrl, run.audio_stream_url];
  const ofTrack = [track.audioStreamUrl, track.audio_stream_url, track.audioDataUrl, track.audioData, track.audio_data];
  const musicId = deriveFromMusicId ? getMusicId(run, track) : undefined;
  return [...ofRun, ...ofTrack].map(normalizeMediaStreamUrl).find(Boolean) ?? (musicId ? streamPathOf(musicId) : null);
}

/** Speech that is shown as a track isn't stored, so its id leads to no stream. */
export function isEphemeralTtsTrack({ provider, music_id }: UnknownRecord): boolean {
  return provider === 'openai-tts' || Boolean(asText(music_id)?.startsWith('tts-'));
}

/** A stored stream comes before audio data that the record itself holds. */
export function resolveMusicPlayerAudioUrl(track: UnknownRecord): string | null {
  const musicId = isEphemeralTtsTrack(track) ? undefined : asText(track.music_id);
  return (
    normalizeMediaStreamUrl(track.audio_stream_url) ||
    (musicId && streamPathOf(musicId)) ||
    trimmedText(track.audio_data) ||
    null
  );
}
