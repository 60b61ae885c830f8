import type { UploadEvent } from '@/core/uploads/types';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { fakeStreamingFetch } from '@/platform/streamingFetch/streamingFetch.fake';

export const picked = (filename: string) => ({ filename, uri: fakePickers.createFile(filename).uri });

export const stored = (filename: string): UploadEvent => ({
  phase: 'complete',
  result: { file_id: filename, metadata: { source: filename } },
});

/** From now on `answer` ends each upload, given the file's name. All other requests go on as before. */
export function answerUploads(answer: (filename: string) => Promise<UploadEvent>): void {
  const { respond } = fakeStreamingFetch;
  fakeStreamingFetch.respond = async (url, request) => {
    if (!url.endsWith('/api/upload-stream')) return respond(url, request);
    const form = Object.fromEntries(request.body as unknown as Iterable<[string, unknown]>);
    return new Response(`data: ${JSON.stringify(await answer(String(form.filename)))}\n\n`);
  };
}
