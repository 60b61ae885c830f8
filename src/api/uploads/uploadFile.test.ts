import { expect, test } from 'vitest';
import type { UploadEvent } from '@/core/uploads/types';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { fakeStreamingFetch } from '@/platform/streamingFetch/streamingFetch.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { uploadFile } from './uploadFile';

const UPLOADS = { path: '/api/upload-stream' };
const COMPLETE = 'data: {"phase":"complete","result":{"metadata":{"source":"Größe 🙂"}}}';

const notes = () => ({ uri: fakePickers.createFile('notes.txt', 'Grüße').uri, name: 'notes.txt', type: 'text/plain' });
const openPortal = async () => (await signedInPortal({ seed: 'empty', pace: 'fast' })).control;

function answerByteByByte(text: string): void {
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      for (const byte of new TextEncoder().encode(text)) controller.enqueue(Uint8Array.of(byte));
      controller.close();
    },
  });
  fakeStreamingFetch.respond = async () => new Response(body);
}

test('a file arrives whole, with progress, also when the last event comes in pieces', async () => {
  (await openPortal()).switchOn('upload-chunked');
  const events: UploadEvent[] = [];
  const record = await uploadFile({
    file: notes(),
    processingMode: 'direct',
    onProgress: (event) => events.push(event),
  });

  expect(record).toMatchObject({ text: 'Grüße', metadata: { source: 'notes.txt', processing_mode: 'direct' } });
  expect([...new Set(events.map((event) => event.phase))]).toEqual(['uploading', 'processing', 'complete']);
});

test.each([
  ['upload-cut', 'Upload did not complete'],
  ['upload-bad-checksum', 'Upload did not complete'],
  ['upload-error', 'The file could not be read'],
  ['upload-413', 'Upload failed: 413'],
] as const)('%s fails with "%s"', async (fault, message) => {
  (await openPortal()).switchOn(fault);
  await expect(uploadFile({ file: notes() })).rejects.toThrow(message);
});

test('a 401 sends the file once more with a new token, and only once', async () => {
  const control = await openPortal();
  control.expireTokens();
  expect(await uploadFile({ file: notes() })).toMatchObject({ text: 'Grüße' });
  expect(control.requests(UPLOADS)).toHaveLength(2);

  control.addFault({ ...UPLOADS, status: 401 });
  await expect(uploadFile({ file: notes() })).rejects.toThrow('Upload failed: 401');
  expect(control.requests(UPLOADS)).toHaveLength(4);
});

test('the form holds only what was given, and an answer without a stream is read whole', async () => {
  await openPortal();
  const forms: string[][] = [];
  fakeStreamingFetch.respond = async (_url, { body }) => {
    forms.push(Array.from(body as unknown as Iterable<[string]>, ([name]) => name));
    return { ok: true, status: 200, statusText: '', headers: new Headers(), body: null, text: async () => COMPLETE };
  };
  await uploadFile({ file: notes(), conversationId: null, quickAnalysis: false });
  await uploadFile({
    file: notes(),
    conversationId: 'c',
    messageNodeId: 'n',
    processingMode: 'secure',
    quickAnalysis: true,
  });

  const always = ['file', 'filename', 'store_user_image'];
  expect(forms).toEqual([
    always,
    [...always, 'conversation_id', 'message_node_id', 'processing_mode', 'quick_analysis'],
  ]);
});

test('characters cut between pieces are put together, and the last event needs no empty line', async () => {
  await openPortal();
  answerByteByByte(COMPLETE);
  expect(await uploadFile({ file: notes() })).toEqual({ metadata: { source: 'Größe 🙂' } });
});

test.each([
  ['', 'Upload did not complete'],
  [`${COMPLETE}\n\ndata: {"phase":"processing"}\n\n`, 'Upload did not complete'],
  ['data: {"phase":"complete","result":{}}\n\n', 'Upload completed without a file result'],
])('the last event decides: %j', async (stream, message) => {
  await openPortal();
  answerByteByByte(stream);
  await expect(uploadFile({ file: notes() })).rejects.toThrow(message);
});
