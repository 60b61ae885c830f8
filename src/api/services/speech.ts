import { sendJson } from '@/api/client/apiRequest';
import { LONG_WORK_LIMIT_MS } from '@/api/client/idleTimeout';
import { asRecord, trimmedText } from '@/core/values/narrow';

export type TtsStreamRequest = { text: string; voice: string; model: string; speed: number; fileName: string };

/** A GET of `stream_url` returns the spoken text as MP3. */
export async function createTtsStreamSession(request: TtsStreamRequest): Promise<{ stream_url?: string }> {
  const answer = await sendJson('POST', '/api/tts/stream', request, { limitMs: LONG_WORK_LIMIT_MS });
  return { stream_url: trimmedText(asRecord(answer)?.stream_url) };
}
