import type { StudioOption } from '@/core/media/forms/studioOptions';

export type ImageFeatures = {
  negativePrompt?: boolean;
  seed?: boolean;
  /** False for a provider that needs an input image. */
  textToImage?: boolean;
  imageEdit?: boolean;
  maskInpaintEdit?: boolean;
  imageVariation?: boolean;
  styleReference?: boolean;
};

export type ImageProvider = {
  id: string;
  name: string;
  description: string;
  maxImages: number;
  /** The first size and the first quality are the provider's defaults. */
  sizes: StudioOption[];
  qualities: StudioOption[];
  features: ImageFeatures;
};

const SIZE_LABELS = {
  '1:1': 'Square 1:1',
  '16:9': 'Landscape 16:9',
  '9:16': 'Portrait 9:16',
  '4:3': 'Standard 4:3',
  '3:4': 'Portrait 3:4',
  '3:2': 'Landscape 3:2',
  '2:3': 'Portrait 2:3',
  '21:9': 'Ultrawide 21:9',
  '4:5': 'Portrait 4:5',
  '5:4': 'Landscape 5:4',
  '4:1': 'Banner 4:1',
  '1:4': 'Tall 1:4',
  '1:8': 'Tall 1:8',
  auto: 'Auto',
};

function standardSizes(...values: (keyof typeof SIZE_LABELS)[]): StudioOption[] {
  return values.map((value) => ({ value, label: SIZE_LABELS[value] }));
}

const IDEOGRAM_EDIT_SIZES = [
  { value: 'square_hd', label: 'Square 1024' },
  { value: 'portrait_4_3', label: 'Portrait 3:4' },
  { value: 'portrait_16_9', label: 'Portrait 9:16' },
  { value: 'landscape_4_3', label: 'Landscape 4:3' },
  { value: 'landscape_16_9', label: 'Landscape 16:9' },
];

export const PROVIDERS: readonly ImageProvider[] = [
  {
    id: 'openai',
    name: 'GPT Image 1.5',
    description: 'Generates from text, edits, varies',
    maxImages: 1,
    sizes: [
      { value: '1024x1024', label: 'Square 1:1' },
      { value: '1536x1024', label: 'Landscape 3:2' },
      { value: '1024x1536', label: 'Portrait 2:3' },
    ],
    qualities: [
      { value: 'medium', label: 'Medium' },
      { value: 'high', label: 'High' },
    ],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'openai_2',
    name: 'GPT Image 2',
    description: 'Generates from text, edits, varies',
    maxImages: 1,
    sizes: [
      { value: '1:1', label: '1:1' },
      { value: '2:3', label: '2:3' },
      { value: '3:2', label: '3:2' },
    ],
    qualities: [
      { value: 'medium', label: 'Medium' },
      { value: 'high', label: 'High' },
    ],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'xai',
    name: 'Grok Imagine',
    description: 'Generates from text',
    maxImages: 10,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'google',
    name: 'Google Fast',
    description: 'Generates from text',
    maxImages: 4,
    sizes: [{ value: '1:1', label: 'Square 1:1 (1024px)' }],
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'google_pro',
    name: 'Google Pro',
    description: 'Generates from text',
    maxImages: 4,
    sizes: [{ value: '1:1', label: 'Square 1:1 (1024px)' }],
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'google_ultra',
    name: 'Google Ultra',
    description: 'Generates from text',
    maxImages: 4,
    sizes: [{ value: '1:1', label: 'Square 1:1 (1024px)' }],
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'flux_kontext_pro',
    name: 'Flux Pro',
    description: 'Generates from text, varies, follows a style reference',
    maxImages: 1,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [],
    features: { negativePrompt: true, seed: true, imageEdit: false, imageVariation: true, styleReference: true },
  },
  {
    id: 'flux_kontext_max',
    name: 'Flux Max',
    description: 'Generates from text, follows a style reference',
    maxImages: 1,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [],
    features: { negativePrompt: true, seed: true, imageEdit: false, imageVariation: false, styleReference: true },
  },
  {
    id: 'seedream_4',
    name: 'Seedream 4.0',
    description: 'Generates from text, edits',
    maxImages: 4,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4', '3:2', '2:3', '21:9'),
    qualities: [
      { value: 'basic', label: 'Standard (1K)' },
      { value: 'medium', label: 'High (2K)' },
      { value: 'high', label: 'Ultra (4K)' },
    ],
    features: {
      negativePrompt: true,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: false,
      styleReference: false,
    },
  },
  {
    id: 'seedream_4_5',
    name: 'Seedream 4.5',
    description: 'Generates from text, edits, varies',
    maxImages: 4,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [
      { value: 'basic', label: 'Basic (2K)' },
      { value: 'medium', label: 'Medium (2K)' },
      { value: 'high', label: 'High (4K)' },
    ],
    features: {
      negativePrompt: true,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'z_image',
    name: 'Z-Image',
    description: 'Generates from text',
    maxImages: 4,
    sizes: [...standardSizes('1:1'), { value: '16:9', label: 'Wide 16:9' }, { value: '9:16', label: 'Tall 9:16' }],
    qualities: [],
    features: { negativePrompt: true, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'ideogram_v3',
    name: 'Ideogram V3',
    description: 'Generates from text',
    maxImages: 4,
    sizes: [
      { value: 'square', label: 'Square' },
      { value: 'square_hd', label: 'Square HD' },
      { value: 'portrait_4_3', label: 'Portrait 3:4' },
      { value: 'portrait_16_9', label: 'Portrait 9:16' },
      { value: 'landscape_4_3', label: 'Landscape 4:3' },
      { value: 'landscape_16_9', label: 'Landscape 16:9' },
    ],
    qualities: [],
    features: { negativePrompt: true, seed: true, imageEdit: false, imageVariation: false, styleReference: false },
  },
  {
    id: 'qwen_image',
    name: 'Qwen Image',
    description: 'Generates from text, edits, varies',
    maxImages: 4,
    sizes: [
      { value: 'square', label: 'Square' },
      { value: 'square_hd', label: 'Square HD' },
      { value: 'portrait_4_3', label: 'Portrait 4:3' },
      { value: 'portrait_16_9', label: 'Portrait 16:9' },
      { value: 'landscape_4_3', label: 'Landscape 4:3' },
      { value: 'landscape_16_9', label: 'Landscape 16:9' },
    ],
    qualities: [],
    features: {
      negativePrompt: true,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'nano_banana_2',
    name: 'Nano Banana 2',
    description: 'Generates from text, varies, follows a style reference',
    maxImages: 1,
    sizes: [
      ...standardSizes('auto', '1:1', '16:9', '9:16', '4:3', '3:4', '3:2', '2:3', '4:5', '5:4', '21:9', '4:1', '1:4'),
      { value: '8:1', label: 'Wide banner 8:1' },
      ...standardSizes('1:8'),
    ],
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: true, styleReference: true },
  },
  {
    id: 'nano_banana_pro',
    name: 'Nano Banana Pro',
    description: 'Generates from text, varies, follows a style reference',
    maxImages: 1,
    sizes: standardSizes('auto', '1:1', '16:9', '9:16', '4:3', '3:4', '2:3', '3:2', '21:9'),
    qualities: [
      { value: 'basic', label: 'Standard (1K)' },
      { value: 'medium', label: 'High (2K)' },
    ],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: true, styleReference: true },
  },
  {
    id: 'nano_banana_edit',
    name: 'Nano Banana Edit',
    description: 'Edits; needs an input image',
    maxImages: 1,
    sizes: standardSizes('auto', '1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [],
    features: {
      negativePrompt: false,
      seed: true,
      textToImage: false,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: false,
      styleReference: false,
    },
  },
  {
    id: 'qwen2',
    name: 'Qwen2',
    description: 'Generates from text, edits',
    maxImages: 1,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4'),
    qualities: [],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: false,
      styleReference: false,
    },
  },
  {
    id: 'seedream_5_lite',
    name: 'Seedream 5 Lite',
    description: 'Generates from text, edits, varies',
    maxImages: 1,
    sizes: standardSizes('1:1', '16:9', '9:16', '4:3', '3:4', '2:3', '3:2', '21:9'),
    qualities: [
      { value: 'basic', label: 'Standard (2K)' },
      { value: 'high', label: 'High (4K)' },
    ],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'wan_2_7',
    name: 'Wan 2.7 Image',
    description: 'Generates from text, edits, varies',
    maxImages: 4,
    sizes: [
      ...standardSizes('1:1', '16:9', '9:16', '4:3', '3:4', '21:9'),
      { value: '8:1', label: 'Banner 8:1' },
      ...standardSizes('1:8'),
    ],
    qualities: [
      { value: 'basic', label: 'Standard (1K)' },
      { value: 'medium', label: 'High (2K)' },
    ],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'wan_2_7_pro',
    name: 'Wan 2.7 Image Pro',
    description: 'Generates from text, edits, varies',
    maxImages: 4,
    sizes: [
      ...standardSizes('1:1', '16:9', '9:16', '4:3', '3:4', '21:9'),
      { value: '8:1', label: 'Banner 8:1' },
      ...standardSizes('1:8'),
    ],
    qualities: [
      { value: 'basic', label: 'Standard (1K)' },
      { value: 'medium', label: 'High (2K)' },
      { value: 'high', label: 'Ultra (4K)' },
    ],
    features: {
      negativePrompt: false,
      seed: true,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'grok_imagine',
    name: 'Grok Imagine (Kie)',
    description: 'Generates from text, varies',
    maxImages: 1,
    sizes: standardSizes('1:1', '16:9', '9:16', '2:3', '3:2'),
    qualities: [],
    features: { negativePrompt: false, seed: true, imageEdit: false, imageVariation: true, styleReference: false },
  },
  {
    id: 'ideogram_v3_remix',
    name: 'Ideogram Remix',
    description: 'Varies; needs an input image',
    maxImages: 4,
    sizes: IDEOGRAM_EDIT_SIZES,
    qualities: [],
    features: {
      negativePrompt: true,
      seed: true,
      textToImage: false,
      imageEdit: false,
      imageVariation: true,
      styleReference: false,
    },
  },
  {
    id: 'ideogram_v3_reframe',
    name: 'Ideogram Reframe',
    description: 'Edits; needs an input image',
    maxImages: 4,
    sizes: IDEOGRAM_EDIT_SIZES,
    qualities: [],
    features: {
      negativePrompt: false,
      seed: true,
      textToImage: false,
      imageEdit: true,
      maskInpaintEdit: false,
      imageVariation: false,
      styleReference: false,
    },
  },
  {
    id: 'ideogram_character',
    name: 'Ideogram Character',
    description: 'Varies, follows a style reference; needs an input image',
    maxImages: 4,
    sizes: IDEOGRAM_EDIT_SIZES,
    qualities: [],
    features: {
      negativePrompt: true,
      seed: true,
      textToImage: false,
      imageEdit: false,
      imageVariation: true,
      styleReference: true,
    },
  },
];

export const findImageProvider = (id: string) => PROVIDERS.find((provider) => provider.id === id);
