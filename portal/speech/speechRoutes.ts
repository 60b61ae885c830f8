import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route } from '../http/route.ts';
import { fileReply } from '../media/files/fileReply.ts';

/** The local portal has no voice: whatever the text, it plays this twenty-second tune. */
const readSample = () => readFileSync(new URL('./sample.mp3', import.meta.url));

export const speechRoutes = [
  route('POST', '/api/tts/stream', ({ body }) => {
    for (const field of ['text', 'voice', 'model']) requireText(body, field);
    requireOneOf(body, 'speed', [1]);
    if (!requireText(body, 'fileName').endsWith('.mp3')) throw new Refusal(400, '"fileName" must end in ".mp3"');
    return json({ stream_url: `/api/tts/stream/${randomUUID()}` });
  }),

  route('GET', '/api/tts/stream/:id', ({ portal }) => {
    const bytes = readSample();
    const reply = fileReply({ type: 'audio/mpeg', bytes });
    if (!portal.faults.take('speech-cut')) return reply;
    const headers = { ...reply.headers, 'Content-Length': String(bytes.length), Connection: 'close' };
    return { ...reply, headers, body: bytes.subarray(0, bytes.length >> 1) };
  }),
];
