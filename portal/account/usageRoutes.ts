// Usage and storage. Chats are counted as stored; prices, API keys and the sizes of media are made up.
import { json, Refusal } from '../http/reply.ts';
import { route, type SignedInCall } from '../http/route.ts';
import type { MediaType } from '../media/MediaRecords.ts';
import { DEMO } from '../seed/accounts.ts';
import { nodesById } from '../storage/dialogTree.ts';
import { toJson } from '../toJson.ts';
import { textOrEmpty } from '../values.ts';

const DAY_MS = 24 * 60 * 60 * 1000;
const ZINDLES_A_TOKEN = 0.25;
const MEDIA_BYTES = { image: 1_350_000, music: 5_200_000, video: 18_400_000 };
const DEMO_ORPHANED_BYTES = 2_400_000;
const DEMO_KEYS = [
  { description: 'Nightly report script', callsADay: 4, zindlesACall: 12.35, models_used: ['gpt-5.4'] },
  { description: 'Spreadsheet add-on', callsADay: 1, zindlesACall: 7.5, models_used: ['gpt-5.4', 'auto'] },
];

function readUsage({ account, data, url }: SignedInCall) {
  const { start_date, end_date } = Object.fromEntries(url.searchParams);
  const [start, end] = [Date.parse(start_date ?? ''), Date.parse(end_date ?? '')];
  if (!(start <= end)) throw new Refusal(400, '"start_date" and "end_date" must be times, the earlier one first');
  const answers = data.conversations
    .all()
    .flatMap((conversation) => [...nodesById(conversation).values()].map(({ node }) => node))
    .filter(({ type, timestamp }) => {
      const time = Date.parse(textOrEmpty(timestamp));
      return type === 'assistant' && time >= start && time <= end;
    });

  const own = {
    is_primary: true,
    api_calls: answers.length,
    zindles_spent: answers.reduce((sum, answer) => sum + Number(answer.completion_tokens ?? 0) * ZINDLES_A_TOKEN, 0),
    models_used: [...new Set(answers.map((answer) => answer.modelId))],
  };
  const days = Math.round((end - start) / DAY_MS);
  const keys = (account.email === DEMO.email ? DEMO_KEYS : []).map(({ callsADay, zindlesACall, ...key }) => ({
    ...key,
    api_calls: callsADay * days,
    zindles_spent: callsADay * days * zindlesACall,
  }));
  return json({ data: { usage_by_key: [own, ...keys].filter(({ api_calls }) => api_calls > 0) } });
}

function readStorage({ account, data }: SignedInCall) {
  const stored = (records: unknown[]) => ({
    count: records.length,
    bytes: records.reduce<number>((sum, record) => sum + Buffer.byteLength(toJson(record)), 0),
  });
  function generated(type: MediaType) {
    const count = data.media.items.all().filter((item) => item.type === type).length;
    return { count, bytes: count * MEDIA_BYTES[type] };
  }
  const categories = {
    generated_images: generated('image'),
    uploaded_images: stored(data.records.images.all()),
    generated_music: generated('music'),
    generated_videos: generated('video'),
    conversations: stored(data.conversations.all()),
  };
  const orphaned_bytes = account.email === DEMO.email ? DEMO_ORPHANED_BYTES : 0;
  const total_bytes = Object.values(categories).reduce((sum, { bytes }) => sum + bytes, orphaned_bytes);
  return json({ total_bytes, orphaned_bytes, categories });
}

export const usageRoutes = [
  route('GET', '/api/user/usage', readUsage),
  route('GET', '/api/storage-utilization', readStorage),
  route('GET', '/api/user/credentials', ({ account, url }) => {
    const isConnected = account.email === DEMO.email && url.searchParams.get('type') === 'office365';
    return json({ credentials: isConnected ? [{ id: 'work-account', type: 'office365', status: 'active' }] : [] });
  }),
];
