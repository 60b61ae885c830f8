import { ApiError } from '@/api/client/ApiError';
import { getBaseUrl } from '@/api/client/baseUrl';
import { assertRefreshWorks } from '@/api/client/FailedRefreshError';
import { bindSession } from '@/api/session/bindSession';
import { sessionSignal } from '@/api/session/sessionSignal';
import { readEventStream } from '@/api/streaming/readEventStream';
import { fromNetwork } from '@/core/portal/networkErrors';
import { isFileContent } from '@/core/uploads/fileContent';
import type { FileContent, FileProcessingMode, UploadEvent } from '@/core/uploads/types';
import { FILE_TOO_LARGE_MESSAGE, isFileTooLargeForUpload } from '@/core/uploads/uploadSizeLimit';
import { UploadStreamParser } from '@/core/uploads/UploadStreamParser';
import { nonBlankText } from '@/core/values/narrow';
import { pickers } from '@/platform/pickers/pickers';
import { streamingFetch, type StreamingResponse } from '@/platform/streamingFetch/streamingFetch';

export type UploadFileOptions = {
  file: { uri: string; name: string; size?: number; type?: string };
  conversationId?: string | null;
  messageNodeId?: string;
  processingMode?: FileProcessingMode;
  quickAnalysis?: boolean;
  /** Gets every event in stream order, the last one too. */
  onProgress?: (event: UploadEvent) => void;
};

async function buildForm(options: UploadFileOptions): Promise<FormData> {
  const { file, conversationId, messageNodeId, processingMode, quickAnalysis } = options;
  const form = new FormData();
  await pickers.appendToForm(form, 'file', { ...file, type: file.type || 'application/octet-stream' });
  form.append('filename', file.name);
  form.append('store_user_image', 'true');
  if (conversationId) form.append('conversation_id', conversationId);
  if (messageNodeId) form.append('message_node_id', messageNodeId);
  if (processingMode) form.append('processing_mode', processingMode);
  if (quickAnalysis) form.append('quick_analysis', 'true');
  return form;
}

async function requestUpload(options: UploadFileOptions): Promise<StreamingResponse> {
  const session = bindSession();
  const signal = sessionSignal();
  const url = `${await getBaseUrl()}/api/upload-stream`;
  // No content type: only the platform knows the form's boundary. A form that was sent can't be sent again.
  const send = async (token: string | undefined) =>
    fromNetwork(
      streamingFetch(url, {
        method: 'POST',
        headers: { Accept: 'text/event-stream', ...(token && { Authorization: `Bearer ${token}` }) },
        body: await buildForm(options),
        signal,
      }),
    );

  const response = await send(await session.freshAccessToken());
  if (response.status !== 401) return response;
  const outcome = await session.refresh();
  assertRefreshWorks(outcome);
  return outcome.kind === 'refreshed' ? send(outcome.tokens.accessToken) : response;
}

async function readLastEvent(response: StreamingResponse, onProgress: UploadFileOptions['onProgress']) {
  const parser = new UploadStreamParser();
  let last: UploadEvent | undefined;
  const deliver = (events: UploadEvent[]) => {
    for (const event of events) {
      last = event;
      onProgress?.(event);
    }
  };
  const reader = { feed: (text: string) => deliver(parser.push(text)), flush: () => deliver(parser.flush()) };

  if (response.body) {
    await readEventStream(response.body, reader);
  } else {
    reader.feed(await fromNetwork(response.text()));
    reader.flush();
  }
  return last;
}

/** Stores one file at the portal. The last event of the answer decides: anything after "complete" undoes it. */
export async function uploadFile(options: UploadFileOptions): Promise<FileContent> {
  if (isFileTooLargeForUpload(options.file.size)) throw new Error(FILE_TOO_LARGE_MESSAGE);

  const response = await requestUpload(options);
  if (!response.ok) throw new ApiError(`Upload failed: ${response.status}`, response.status);

  const last = await readLastEvent(response, options.onProgress);
  if (last?.phase !== 'complete') throw new Error(nonBlankText(last?.error) ?? 'Upload did not complete');
  if (!isFileContent(last.result)) throw new Error('Upload completed without a file result');
  return last.result;
}
