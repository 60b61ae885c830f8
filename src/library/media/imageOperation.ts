import type { ImageFeatures } from '@/core/media/catalogs/imageProviders';

export const DEFAULT_IMAGE_PROVIDER_MAX_INPUT_IMAGES = 1;

export const IMAGE_PROVIDER_MAX_INPUT_IMAGES = new Map(
  Object.entries({
    openai: 8,
    openai_2: 8,
    flux_kontext_pro: 8,
    flux_kontext_max: 8,
    seedream_4: 4,
    seedream_4_5: 4,
    seedream_5_lite: 14,
    nano_banana_2: 14,
    nano_banana_pro: 8,
    nano_banana_edit: 10,
    wan_2_7: 9,
    wan_2_7_pro: 9,
  }),
);

type Provider = { id: string; name: string; maxInputImages?: number; features: ImageFeatures };
type Intent = 'auto' | 'edit' | 'variation' | 'style';

export type ImageOperation = {
  mode: 'generate' | 'edit' | 'variation';
  variation_mode?: 'similar' | 'style';
  edit_mode?: 'mask' | 'focus';
  maxInputImages: number;
  ctaLabel: string;
  helperText: string;
  blocked: boolean;
  suggestedProviderId?: string;
  /** The user still has to choose between an edit and a variation. */
  ambiguous: boolean;
};

type Outcome = Pick<ImageOperation, 'mode' | 'ctaLabel'> & Partial<ImageOperation>;

const GENERATE = { mode: 'generate', ctaLabel: 'Generate' } as const;
const EDIT = { mode: 'edit', ctaLabel: 'Edit image' } as const;
const VARY = { mode: 'variation', ctaLabel: 'Create variation' } as const;
const STYLE = { mode: 'variation', variation_mode: 'style', ctaLabel: 'Apply style' } as const;

const STYLE_HINT = 'The input image will be used as a style reference.';
const EDIT_HINTS = {
  mask: 'Paint a mask to regenerate specific areas, or describe an edit.',
  focus: 'Describe the change — the model will edit contextually.',
};

/** A positive `limit` wins over the table. */
export function getMaxInputImagesForProvider(providerId: string, limit?: unknown): number {
  if (typeof limit === 'number' && limit > 0) return limit;
  return IMAGE_PROVIDER_MAX_INPUT_IMAGES.get(providerId) ?? DEFAULT_IMAGE_PROVIDER_MAX_INPUT_IMAGES;
}

export function trimInputImagesToMax<Image>(images: (Image | null | undefined)[], limit: number): Image[] {
  return images.filter((image): image is Image => Boolean(image)).slice(0, Math.max(0, limit));
}

function chooseOutcome({ name, features }: Provider, inputCount: number, intent: Intent): Outcome {
  const { textToImage = true, imageEdit, maskInpaintEdit, imageVariation, styleReference } = features;
  const canVary = imageVariation || styleReference;
  const edit_mode = maskInpaintEdit ? 'mask' : 'focus';
  const edit: Outcome = { ...EDIT, edit_mode, helperText: EDIT_HINTS[edit_mode] };
  const vary: Outcome = { ...VARY, variation_mode: imageVariation ? 'similar' : 'style' };
  const block = (outcome: Outcome, reason: string, suggestedProviderId: string): Outcome => ({
    ...outcome,
    helperText: `${name} ${reason}`,
    blocked: true,
    suggestedProviderId,
  });

  if (inputCount <= 0) return textToImage ? GENERATE : block(GENERATE, 'requires an input image.', 'seedream_4_5');
  if (inputCount > 1) {
    if (canVary) return { ...vary, helperText: 'Multiple images will be used as references.' };
    return block({ ...VARY, maxInputImages: 1 }, "doesn't support multiple input images.", 'flux_kontext_pro');
  }
  if (intent === 'edit') return imageEdit ? edit : block(EDIT, "doesn't support image editing.", 'openai');
  if (intent === 'variation') return canVary ? vary : block(VARY, "doesn't support variations.", 'flux_kontext_pro');
  if (intent === 'style') {
    return styleReference
      ? { ...STYLE, helperText: STYLE_HINT }
      : block(STYLE, "doesn't support style transfer.", 'flux_kontext_pro');
  }
  if (imageEdit) return canVary ? { ...edit, helperText: '', ambiguous: true } : edit;
  if (!canVary) return block(EDIT, "doesn't support image input.", 'openai');
  return styleReference ? { ...vary, ctaLabel: STYLE.ctaLabel, helperText: STYLE_HINT } : vary;
}

/** What a request with this many input images would do at this provider. */
export function resolveImageOperation(provider: Provider, inputCount: number, intent: Intent = 'auto'): ImageOperation {
  const maxInputImages = getMaxInputImagesForProvider(provider.id, provider.maxInputImages);
  return {
    maxInputImages,
    helperText: '',
    blocked: false,
    ambiguous: false,
    ...chooseOutcome(provider, inputCount, intent),
  };
}
