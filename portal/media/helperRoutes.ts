// What the studio's form asks for besides runs: providers, a better prompt, a place for a frame.
import { randomUUID } from 'node:crypto';
import { readForm } from '../http/readForm.ts';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { recordOrEmpty } from '../values.ts';
import { MEDIA_TYPES } from './MediaRecords.ts';
import { PRIVACY_MODES } from './readRunRequest.ts';

const ENHANCE_MS = { natural: 1200, fast: 100 };
const ENHANCEMENTS = {
  image: 'soft evening light, rich colours, fine detail',
  music: 'warm analogue sound, a clear melody, a steady tempo',
  video: 'a gentle camera move, natural light, cinematic framing',
};
const IMAGE_PROVIDERS = [
  { id: 'openai', name: 'GPT Image 1.5', enabled: true },
  { id: 'seedream_4_5', name: 'Seedream 4.5', enabled: true },
  { id: 'google_ultra', name: 'Google Ultra', enabled: true, available: false, unavailableReason: 'No key is set' },
];

async function enhancePrompt({ portal, body }: SignedInCall) {
  const type = requireOneOf(body, 'mediaType', MEDIA_TYPES);
  requireOneOf(body, 'privacyMode', PRIVACY_MODES);
  const prompt = requireText(body, 'prompt').trim();
  await portal.wait(ENHANCE_MS[portal.pace]);
  return json({ enhancedPrompt: `${prompt}, ${ENHANCEMENTS[type]}` });
}

async function uploadFrame(call: SignedInCall) {
  const { requestBody } = await readForm(call);
  if (!(requestBody instanceof File)) throw new Refusal(400, 'The part "requestBody" must be a file');
  const fields = recordOrEmpty(await new Response(requestBody).json().catch(() => undefined));
  requireText(fields, 'fileName');
  const [, type, base64] = /^data:(image\/[\w.+-]+);base64,(.+)$/s.exec(requireText(fields, 'base64Data')) ?? [];
  if (!base64) return json({ success: false, error: 'The frame is not an image' });
  const id = randomUUID();
  call.data.records.images.set(id, { type, base64 });
  return json({ success: true, downloadUrl: `${call.url.origin}/api/images/${id}` });
}

export const helperRoutes = [
  route('GET', '/api/images/providers', () => json({ providers: IMAGE_PROVIDERS })),
  route('GET', '/api/music/providers', () => json(['suno_v5', 'suno_v4_5'])),
  route('GET', '/api/video/providers', () => json({ models: [{ id: 'veo_3_1_fast', name: 'Veo 3.1 Fast' }] })),
  route('POST', '/api/media/enhance-prompt', enhancePrompt),
  route('POST', '/api/video/upload-image', uploadFrame),
];
