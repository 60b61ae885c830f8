import { findImageProvider } from '@/core/media/catalogs/imageProviders';
import { asRecord, asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { readPrompts, withoutUndefined, type StudioPromptInput } from './promptInput';
import type { MediaProviderOption } from './providerOptions';
import { keepOrFirst, toStudioOptions, type StudioOption } from './studioOptions';

export const DEFAULT_IMAGE_PROVIDER = 'openai';

export type ImageProviderCapabilities = {
  id: string;
  name: string;
  description?: string;
  sizes: StudioOption[];
  qualities: StudioOption[];
  maxImages: number;
  supportsNegativePrompt: boolean;
  supportsSeed: boolean;
  available: boolean;
  unavailableReason?: string;
};

export type ImageStudioForm = {
  provider: string;
  size?: string;
  quality?: string;
  numImages: number;
  negativePrompt: string;
  seed?: number;
};

/** The catalog describes the providers it knows; the portal's record stands in for the others. */
export function resolveImageProviderCapabilities(id: string, listed?: MediaProviderOption): ImageProviderCapabilities {
  const known = findImageProvider(id);
  const features = known?.features ?? asRecord(listed?.features);
  return {
    id,
    name: known?.name ?? listed?.name ?? id,
    description: known?.description ?? asText(listed?.description),
    sizes: known?.sizes ?? toStudioOptions(listed?.sizes),
    qualities: known?.qualities ?? toStudioOptions(listed?.qualities),
    maxImages: Math.max(1, known?.maxImages ?? finiteNumber(listed?.maxImages) ?? 1),
    supportsNegativePrompt: features?.negativePrompt === true,
    supportsSeed: features?.seed === true,
    available: listed?.available !== false,
    unavailableReason: asText(listed?.unavailableReason),
  };
}

const clampCount = (count: number, maxImages: number) => Math.max(1, Math.min(count, maxImages));

export function applyImageProviderChange(
  form: ImageStudioForm,
  provider: string,
  listed?: MediaProviderOption,
): ImageStudioForm {
  const offer = resolveImageProviderCapabilities(provider, listed);
  return {
    provider,
    size: keepOrFirst(offer.sizes, form.size),
    quality: keepOrFirst(offer.qualities, form.quality),
    numImages: clampCount(form.numImages, offer.maxImages),
    negativePrompt: offer.supportsNegativePrompt ? form.negativePrompt : '',
    seed: offer.supportsSeed ? form.seed : undefined,
  };
}

export function defaultImageForm(provider: string, listed?: MediaProviderOption): ImageStudioForm {
  return applyImageProviderChange({ provider, numImages: 1, negativePrompt: '' }, provider, listed);
}

/** Moves the form to a provider that the portal offers. Returns the same form when there is nothing to repair. */
export function repairImageProvider(form: ImageStudioForm, providers: MediaProviderOption[]): ImageStudioForm {
  const enabled = providers.filter((provider) => provider.enabled !== false);
  const substitute = enabled[0] ?? providers[0];
  if (!substitute || enabled.some(({ id }) => id === form.provider)) return form;
  return applyImageProviderChange(form, substitute.id, substitute);
}

export function imageCountOptions(maxImages: number): StudioOption[] {
  const counts = [...[1, 2, 3, 4].filter((count) => count < maxImages), maxImages];
  return toStudioOptions(counts.map(String));
}

export function buildImageRunBody(form: ImageStudioForm, input: StudioPromptInput): UnknownRecord {
  const offer = resolveImageProviderCapabilities(form.provider);
  const { typed, enhanced, effective } = readPrompts(input);
  return withoutUndefined({
    prompt: effective,
    provider: form.provider,
    numImages: clampCount(form.numImages, offer.maxImages),
    privacyMode: input.privacyMode,
    userPrompt: typed,
    size: form.size,
    quality: form.quality,
    negativePrompt: (offer.supportsNegativePrompt && form.negativePrompt.trim()) || undefined,
    seed: offer.supportsSeed ? finiteNumber(form.seed) : undefined,
    enhancedPrompt: enhanced,
  });
}
