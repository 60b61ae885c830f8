import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { recordOrEmpty, textOrEmpty } from '../values.ts';
import { isActive, MEDIA_TYPES, newestFirst, type MediaType, type Run, type RunType } from './MediaRecords.ts';
import { readRunRequest, titleFromPrompt } from './readRunRequest.ts';
import { serializeRun } from './serializeRun.ts';

const MAX_LISTED_RUNS = 50;
const TOOLS = {
  generate_image: { type: 'image', provider: 'openai' },
  generate_music: { type: 'music', provider: 'suno_v5' },
  generate_video: { type: 'video', provider: 'veo_3_1_fast' },
  generate_3d: { type: 'model3d', provider: 'local' },
} as const;

function requireRun({ data, id }: SignedInCall, type: RunType): Run {
  const run = data.media.runs.get(id);
  if (run?.type !== type) throw new Refusal(404, 'Run not found');
  return run;
}

function listRuns({ portal, data }: SignedInCall) {
  const leavesOutActive = portal.faults.take('runs-leave-out-active');
  const runs = newestFirst(data.media.runs.all())
    .filter((run) => !run.isArchived && !(leavesOutActive && isActive(run)))
    .slice(0, MAX_LISTED_RUNS)
    .map((run) => portal.mediaRuns.keepGoing(data, run));
  const lists = MEDIA_TYPES.map((type) => [type, runs.filter((run) => run.type === type).map(serializeRun)]);
  return json({ runs: Object.fromEntries(lists) });
}

function readRun(call: SignedInCall, type: RunType) {
  const { portal, data } = call;
  const reply = json({ run: serializeRun(portal.mediaRuns.keepGoing(data, requireRun(call, type))) });
  return portal.faults.take('run-retry-after')
    ? { ...reply, headers: { ...reply.headers, 'Retry-After': '5' } }
    : reply;
}

function createRun({ portal, data, body }: SignedInCall, type: MediaType) {
  const { details, count } = readRunRequest(type, body);
  return json({ run: serializeRun(portal.mediaRuns.start(data, type, details, count)) }, 201);
}

function cancelRun(call: SignedInCall, type: MediaType) {
  const run = requireRun(call, type);
  if (isActive(run)) call.portal.mediaRuns.save(call.data, { ...run, status: 'cancelled' });
  return NO_CONTENT;
}

function executeTool({ portal, data, body }: SignedInCall) {
  const toolName = requireOneOf(body, 'toolName', Object.keys(TOOLS) as (keyof typeof TOOLS)[]);
  requireText(recordOrEmpty(body.origin), 'conversationId');
  const prompt = textOrEmpty(recordOrEmpty(body.payload).prompt);
  if (!prompt.trim()) return json({ success: false, error: 'The tool call has no prompt' });
  const { type, provider } = TOOLS[toolName];
  const run = portal.mediaRuns.start(data, type, { prompt, provider, title: titleFromPrompt(prompt) });
  return json({ success: true, result: { runId: run.id, mediaType: type } });
}

export const runRoutes = [
  route('GET', '/api/media-runs/all', listRuns),
  route('POST', '/api/sse/media-runs', ({ portal, data, body }) => {
    requireText(body, 'source');
    return { stream: (events) => portal.mediaRuns.listen(data, events) };
  }),
  route('POST', '/api/media/tool-execute', executeTool),
  route('GET', '/api/cad-runs/:id', (call) => readRun(call, 'model3d')),
  ...MEDIA_TYPES.flatMap((type) => [
    route('POST', `/api/${type}-runs`, (call) => createRun(call, type)),
    route('GET', `/api/${type}-runs/:id`, (call) => readRun(call, type)),
    route('DELETE', `/api/${type}-runs/:id`, (call) => cancelRun(call, type)),
  ]),
];
