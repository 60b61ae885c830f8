import { isAutoModel } from '@/core/models/autoModel';
import type { ModelEntry } from '@/core/models/types';
import type { FileProcessingMode } from './types';

export type ImageUploadStrategy = {
  processingMode: FileProcessingMode;
  quickAnalysis: boolean;
  skipSecurityModal: boolean;
  backgroundSecureIndex: boolean;
  /** The user should be asked which mode to use. */
  showSecurityModal: boolean;
};

type UploadContext = {
  modelSupportsVision: boolean;
  /** A mode, "ask", or whatever else a conversation has stored. */
  preferenceMode: string;
  forcedMode?: FileProcessingMode;
};

const IMAGE_NAME = /\.(png|jpe?g|gif|webp|bmp|hei[cf]|tiff?)$/i;
const DOCUMENT_WITH_IMAGES_NAME = /\.(pdf|docx?|pptx?)$/i;

export function isStandaloneImageFilename(name: string): boolean {
  return IMAGE_NAME.test(name);
}

export function isDocumentWithEmbeddedImages(name: string): boolean {
  return DOCUMENT_WITH_IMAGES_NAME.test(name);
}

/** The automatic model is trusted to pick one that can read images. */
export function modelSupportsVisionForUpload(
  model: Pick<ModelEntry, 'id' | 'supportsVision'> | null | undefined,
): boolean {
  return isAutoModel(model?.id) || model?.supportsVision === true;
}

function strategy(
  processingMode: FileProcessingMode,
  { quickAnalysis = false, ask = false } = {},
): ImageUploadStrategy {
  return {
    processingMode,
    quickAnalysis,
    skipSecurityModal: !ask,
    backgroundSecureIndex: false,
    showSecurityModal: ask,
  };
}

export function resolveImageUploadStrategy(
  input: UploadContext & { hasStandaloneImages: boolean; hasDocumentsWithImages: boolean },
): ImageUploadStrategy {
  const { modelSupportsVision, hasStandaloneImages, hasDocumentsWithImages, preferenceMode, forcedMode } = input;
  const wish = forcedMode ?? preferenceMode;

  if (!hasStandaloneImages) {
    return strategy(hasDocumentsWithImages && (wish === 'ask' || wish === 'direct') ? 'direct' : 'secure');
  }
  // A model that can't see an image gets it only as the text that secure processing makes of it.
  if (!modelSupportsVision) return strategy('secure', { ask: wish === 'ask' && hasDocumentsWithImages });
  if (wish === 'ask') return strategy('secure', { ask: true });
  return wish === 'secure' ? strategy('secure', { quickAnalysis: true }) : strategy('direct');
}

export function resolveFileUploadParams({
  filename,
  ...context
}: UploadContext & { filename: string }): Pick<ImageUploadStrategy, 'processingMode' | 'quickAnalysis'> {
  const { processingMode, quickAnalysis } = resolveImageUploadStrategy({
    ...context,
    hasStandaloneImages: isStandaloneImageFilename(filename),
    hasDocumentsWithImages: isDocumentWithEmbeddedImages(filename),
  });
  return { processingMode, quickAnalysis };
}
