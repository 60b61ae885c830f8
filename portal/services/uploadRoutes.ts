/*
 * Receives a file as a form and answers with a stream of progress events. readUpload checks the
 * form first, then streamPhases plays the phases at the portal's pace and stores the file just
 * before the final event. Faults switched on beforehand can delay, cut, fail or scramble the
 * stream at fixed points.
 */
import { randomUUID } from 'node:crypto';
import type { EventStream } from '../http/EventStream.ts';
import { readForm } from '../http/readForm.ts';
import { Refusal, type Reply } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { estimateTokens } from '../values.ts';

/**
 * This is 50 * 1024 * 1024. A file of exactly this size is still accepted.
 */
const MAX_FILE_BYTES = 52_428_800;
/**
 * Counted in bytes, so the cut can fall inside a character, which then decodes to a replacement
 * sign at the end of the text.
 */
const MAX_EXTRACTED_BYTES = 200_000;
const PROGRESS_STEPS = [0, 20, 45, 70, 100];
/**
 * Waited after each of the six steps, five of uploading and one of processing: 1320 ms at natural
 * pace and 90 ms at fast.
 */
const STEP_MS = { natural: 220, fast: 15 };
const HANG_MS = 10_000;

type Upload = { file: File; name: string; mode: string };

async function readUpload(call: SignedInCall): Promise<Upload> {
  // The default comes first, so a processing_mode in the form replaces it.
  const fields: Record<string, unknown> = { processing_mode: 'secure', ...(await readForm(call)) };
  const { file } = fields;
  if (!(file instanceof File)) throw new Refusal(400, 'The part "file" must be a file');
  if (file.size > MAX_FILE_BYTES) throw new Refusal(413, 'The file is larger than 50 MB');
  const mode = requireOneOf(fields, 'processing_mode', ['secure', 'direct']);
  return { file, name: requireText(fields, 'filename'), mode };
}

/** Pictures are kept and plain text is read; of other files the local portal knows only name and size. */
async function storeFile({ data }: SignedInCall, { file, name, mode }: Upload) {
  // Matches any text type, "json" anywhere and "xml" at the end. An image/svg+xml file is
  // therefore read as text and kept as a picture too.
  const isText = /^text\/|json|xml$/.test(file.type);
  const text = isText ? await file.slice(0, MAX_EXTRACTED_BYTES).text() : '';
  const record = {
    file_id: randomUUID(),
    text,
    metadata: {
      source: name,
      filetype: file.type,
      filesize: file.size,
      char_count: text.length,
      word_count: text.match(/\S+/g)?.length ?? 0,
      token_count: estimateTokens(text),
      processing_mode: mode,
    },
  };
  if (!file.type.startsWith('image/')) return record;

  const image_id = randomUUID();
  const base64 = Buffer.from(await file.arrayBuffer()).toString('base64');
  data.records.images.set(image_id, { type: file.type, base64 });
  return { ...record, image_id, thumbnail_url: `/api/images/${image_id}?format=raw` };
}

async function streamPhases(call: SignedInCall, upload: Upload, events: EventStream): Promise<void> {
  const { portal } = call;
  const { faults } = portal;
  const step = async (phase: string, progress?: number) => {
    events.send(phase, { phase, progress });
    await portal.wait(STEP_MS[portal.pace]);
  };

  for (const progress of PROGRESS_STEPS) await step('uploading', progress);
  await step('processing');
  if (faults.take('upload-hangs')) await portal.wait(HANG_MS);
  // Ends without a final event. If the client has already gone, the cut isn't taken and stays in
  // place for a later upload.
  if (!events.isOpen || faults.take('upload-cut')) return;
  if (faults.take('upload-error')) return events.send('error', { phase: 'error', error: 'The file could not be read' });

  // Stored only after the cut and error exits, so an upload that fails there leaves no picture
  // behind.
  const last = { phase: 'complete', result: await storeFile(call, upload) };
  if (faults.take('upload-chunked')) events.sendScrambled('complete', last, { resend: true });
  else if (faults.take('upload-bad-checksum')) events.sendScrambled('complete', last, { resend: false });
  else events.send('complete', last);
}

async function receiveUpload(call: SignedInCall): Promise<Reply> {
  // Read before the stream begins, so a bad form is refused with a proper status such as 400 or
  // 413 and not in the middle of the events.
  const upload = await readUpload(call);
  return {
    async stream(events) {
      await streamPhases(call, upload, events);
      events.close();
    },
  };
}

export const uploadRoutes = [route('POST', '/api/upload-stream', receiveUpload)];
