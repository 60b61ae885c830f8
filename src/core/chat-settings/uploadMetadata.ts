import type { ModelEntry } from '@/core/models/types';
import { modelSupportsVisionForUpload, resolveFileUploadParams } from '@/core/uploads/processingMode';
import type { FileProcessingMode } from '@/core/uploads/types';

export type UploadContext = {
  selectedModel?: ModelEntry | null;
  /** The image processing preference; "ask" without one. */
  imageProcessingMode?: string | null;
};

type UploadMetadata = { processing_mode: FileProcessingMode; quick_analysis?: true };
type NamedFile = { filename: string; uri: string; mimeType?: string; size?: number };

/** A picked file as it is handed to the composer's uploads. */
export type PickedFileMetadata = NamedFile & UploadMetadata;

/** The app never prompts for a mode: when the preference is "ask", the suggested mode is used. */
export function buildUploadMetadata(filename: string, context: UploadContext): UploadMetadata {
  const { processingMode, quickAnalysis } = resolveFileUploadParams({
    filename,
    modelSupportsVision: modelSupportsVisionForUpload(context.selectedModel),
    preferenceMode: context.imageProcessingMode ?? 'ask',
  });
  return { processing_mode: processingMode, ...(quickAnalysis && { quick_analysis: true }) };
}

export function toFileMetadata(file: NamedFile, context: UploadContext): PickedFileMetadata {
  return { ...file, ...buildUploadMetadata(file.filename, context) };
}
