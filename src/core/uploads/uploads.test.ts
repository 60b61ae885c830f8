import { describe, expect, test } from 'vitest';
import {
  applyUploadProgress,
  buildMessageFilesFromAttachments,
  completeAttachmentUpload,
  createComposerAttachment,
  createRestoredAttachment,
  failAttachmentUpload,
  hasSendBlockingAttachments,
  readyFileContents,
  removeAttachment,
  resetAttachmentForRetry,
  uploadingFileNames,
} from './attachments';
import { modelSupportsVisionForUpload, resolveFileUploadParams, resolveImageUploadStrategy } from './processingMode';
import { isFileTooLargeForUpload } from './uploadSizeLimit';
import { UploadStreamParser } from './UploadStreamParser';

describe('attachments', () => {
  const uploading = ['a', 'b'].map((id) => createComposerAttachment(id, { filename: `${id}.txt` }));
  const record = { file_id: 'f', image_id: '', metadata: { source: '', processing_mode: 'direct' as const } };
  const readyAndFailed = failAttachmentUpload(completeAttachmentUpload(uploading, 'a', record), 'b', 'No');

  test.each([
    [42.5, 43],
    [100.4, 100],
    [-3, 0],
    [undefined, -1],
    [Infinity, -1],
    ['50', -1],
  ])('a progress of %s shows as %i', (progress, shown) => {
    const [first, second] = applyUploadProgress(uploading, 'a', { phase: 'uploading', progress });
    expect(first).toMatchObject({ progress: shown, phase: 'uploading' });
    expect(second).toBe(uploading[1]);
  });

  test('what does not apply gives back the same list', () => {
    expect(applyUploadProgress(uploading, 'a', { phase: 'complete' })).toBe(uploading);
    expect(applyUploadProgress(readyAndFailed, 'b', { phase: 'uploading' })).toBe(readyAndFailed);
    expect(completeAttachmentUpload(uploading, 'gone', record)).toBe(uploading);
    expect(resetAttachmentForRetry(uploading, 'a')).toBe(uploading);
    expect(removeAttachment(uploading, 'gone')).toBe(uploading);
  });

  test('a failed file blocks the send and stays out of the message', () => {
    expect(hasSendBlockingAttachments(readyAndFailed)).toBe(true);
    expect(uploadingFileNames(readyAndFailed)).toEqual([]);
    expect(readyFileContents(readyAndFailed)).toEqual([record]);
    expect(buildMessageFilesFromAttachments(readyAndFailed)).toStrictEqual([
      {
        filename: 'a.txt',
        token_count: 0,
        timestamp: expect.any(String),
        full_text_representation: '',
        file_id: 'f',
        processing_mode: 'direct',
      },
    ]);
    expect(buildMessageFilesFromAttachments(uploading)).toBeUndefined();
  });

  test('a restored file is named by its source, else its id', () => {
    const records = [{ metadata: { source: 'a.pdf' } }, record, { metadata: {} }];
    expect(records.map((stored) => createRestoredAttachment('id', stored).metadata.filename)).toEqual([
      'a.pdf',
      'f',
      'attachment',
    ]);
  });

  test('the size limit is 50 MiB, inclusive', () => {
    expect([52_428_800, 52_428_801, undefined].map(isFileTooLargeForUpload)).toEqual([false, true, false]);
  });
});

describe('processing modes', () => {
  test.each([
    ['photo.JPG', true, ['secure', 'secure+analysis', 'direct']],
    ['.png', false, ['secure', 'secure', 'secure']],
    ['v1.png.pdf', true, ['direct', 'secure', 'direct']],
    ['slides.ppt', false, ['direct', 'secure', 'direct']],
    ['photo.png.tar', true, ['secure', 'secure', 'secure']],
    ['pdf', true, ['secure', 'secure', 'secure']],
  ])('%s, vision %s: ask, secure and direct give %j', (filename, modelSupportsVision, expected) => {
    const modes = (['ask', 'secure', 'direct'] as const).map((preferenceMode) => {
      const { processingMode, quickAnalysis } = resolveFileUploadParams({
        filename,
        modelSupportsVision,
        preferenceMode,
      });
      return processingMode + (quickAnalysis ? '+analysis' : '');
    });
    expect(modes).toEqual(expected);
  });

  test.each([
    [true, false, undefined, 'secure', true],
    [false, false, undefined, 'secure', false],
    [false, true, undefined, 'secure', true],
    [true, true, 'direct', 'direct', false],
    [false, true, 'direct', 'secure', false],
  ] as const)(
    'an image, vision %s, with documents %s, forced %s: %s, asking %s',
    (modelSupportsVision, hasDocumentsWithImages, forcedMode, processingMode, asks) => {
      const input = { modelSupportsVision, hasDocumentsWithImages, forcedMode, hasStandaloneImages: true };
      expect(resolveImageUploadStrategy({ ...input, preferenceMode: 'ask' })).toMatchObject({
        processingMode,
        showSecurityModal: asks,
        skipSecurityModal: !asks,
      });
    },
  );

  test('the automatic model counts as able to see', () => {
    const models = [{ id: 'auto' }, { id: 'm', supportsVision: true }, { id: 'm' }, undefined];
    expect(models.map(modelSupportsVisionForUpload)).toEqual([true, true, false, false]);
  });
});

test.each([
  ['event: complete\ndata: {}\n\n', ['complete']],
  ['event: complete\ndata: {"phase":"error"}\n\n', ['error']],
  ['event: complete\ndata: {"phase":"other"}\n\n', []],
  ['event: processing\ndata: 5\n\nevent: error\ndata: oops\n\nevent: error\ndata: null\n\n', ['processing']],
  ['data: {"phase":"uploading"}\n\ndata: {"phase":"complete"}', ['uploading', 'complete']],
])('the stream %j has the phases %j', (text, phases) => {
  const parser = new UploadStreamParser();
  expect([...parser.push(text), ...parser.flush()].map((event) => event.phase)).toEqual(phases);
});
