import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { LONG_WORK_LIMIT_MS, RUN_START_LIMIT_MS } from '@/api/client/idleTimeout';
import { requireDocument } from '@/api/client/responseBody';
import { startWork } from '@/api/client/startWork';
import type { MediaPrivacyMode } from '@/core/media/forms/promptInput';
import { normalizeMediaProviderOptions, type MediaProviderOption } from '@/core/media/forms/providerOptions';
import { mediaLibraryPath, pathSegment } from '@/core/media/mediaPaths';
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import type { MediaRun, MediaRunsSnapshot } from '@/core/media/runs/mediaRun';
import { normalizeMediaRunsSnapshotResponse } from '@/core/media/runs/runAnswers';
import { requireSuccess } from '@/core/media/storage/transport';
import { asRecord, type UnknownRecord } from '@/core/values/narrow';

type EnhanceRequest = {
  mediaType: MediaRunType;
  prompt: string;
  provider?: string;
  model: string;
  privacyMode: MediaPrivacyMode;
};

type RunInput = {
  prompt: string;
  enhancedPrompt?: string;
  provider?: string;
  model?: string;
  mode?: string;
  privacyMode?: MediaPrivacyMode;
  references?: unknown[];
  settings?: UnknownRecord;
};

const runsPath = (type: MediaRunType) => `/api/${type}-runs`;
const runPath = (type: MediaRunType, id: string) => `${runsPath(type)}/${pathSegment(id)}`;

export async function fetchMediaRuns(): Promise<MediaRunsSnapshot> {
  return normalizeMediaRunsSnapshotResponse(
    requireDocument(await apiRequest('/api/media-runs/all'), 'media runs').runs,
  );
}

/** @public */
export async function fetchMediaRun(type: MediaRunType, id: string): Promise<MediaRun> {
  const answer = requireDocument(await apiRequest(runPath(type, id)), 'the media run');
  const run = asRecord(answer.run) ?? answer;
  return { ...run, id: firstIdText(run.id, id), type };
}

export const createMediaRun = (type: MediaRunType, body: UnknownRecord) =>
  startWork(runsPath(type), body, RUN_START_LIMIT_MS);

export async function cancelMediaRun(type: MediaRunType, id: string): Promise<void> {
  requireSuccess(await apiRequest(runPath(type, id), { method: 'DELETE' }));
}

export const enhanceMediaPrompt = (request: EnhanceRequest) =>
  sendJson('POST', '/api/media/enhance-prompt', request, { limitMs: LONG_WORK_LIMIT_MS });

export async function fetchMediaProviders(type: MediaRunType): Promise<MediaProviderOption[]> {
  return normalizeMediaProviderOptions(await apiRequest(`${mediaLibraryPath(type)}/providers`));
}

/** @public */
export const fetchImageProviders = () => fetchMediaProviders('image');
/** @public */
export const fetchMusicProviders = () => fetchMediaProviders('music');
/** @public */
export const fetchVideoProviders = () => fetchMediaProviders('video');

/** For callers without a form. The studio builds its bodies itself and posts them with `createMediaRun`. */
function createRunFromInput(type: MediaRunType, input: RunInput) {
  const { prompt, enhancedPrompt, provider, model, mode, privacyMode, references, settings } = input;
  return createMediaRun(type, {
    prompt: enhancedPrompt || prompt,
    originalPrompt: prompt,
    ...(type === 'image' ? { provider: provider || model } : { model: model || provider, mode: mode || 'generate' }),
    privacyMode: privacyMode ?? 'quality-optimized',
    contextReferences: references ?? [],
    ...settings,
  });
}

/** @public */
export const createImageRun = (input: RunInput) => createRunFromInput('image', input);
/** @public */
export const createMusicRun = (input: RunInput) => createRunFromInput('music', input);
/** @public */
export const createVideoRun = (input: RunInput) => createRunFromInput('video', input);
