import { expect, it } from 'vitest';
import { AutoModelVirtual } from '@/core/models/autoModel';
import type { ModelEntry } from '@/core/models/types';
import {
  MEDIA_TOOLS_DISABLED_SHORT_PROMPT,
  NATIVE_MEDIA_TOOL_SHORT_PROMPT,
  appendMediaToolInstructionsToPrompt,
  buildMediaToolInstructions,
} from './mediaToolPrompt';

const IMAGE = ['generate_image'];
const FULL = buildMediaToolInstructions(IMAGE);

it.each<[string, string, string[], Partial<ModelEntry>, string]>([
  ['no media tools', ' Hi ', [], {}, `Hi\n\n${MEDIA_TOOLS_DISABLED_SHORT_PROMPT}`],
  ['a vendor with native calls', '', IMAGE, { operator: 'OpenAI' }, NATIVE_MEDIA_TOOL_SHORT_PROMPT],
  ['a model that denies them', '', IMAGE, { operator: 'OpenAI', supportsNativeFunctionCalling: false }, FULL],
  ['a model that needs plain instructions', '', IMAGE, { operator: 'Google', requiresBasicInstructions: true }, FULL],
  [
    'a model that claims them',
    '',
    IMAGE,
    { supportsNativeFunctionCalling: true, requiresBasicInstructions: true },
    NATIVE_MEDIA_TOOL_SHORT_PROMPT,
  ],
  ['only unknown tools', ' Hi ', ['constructor'], {}, ' Hi '],
])('%s', (_name, systemPrompt, mediaToolIds, fields, prompt) => {
  const model = { ...AutoModelVirtual, ...fields };
  expect(appendMediaToolInstructionsToPrompt({ systemPrompt, mediaToolIds, model, toolsPolicyNone: false })).toBe(
    prompt,
  );
});

it("lists the examples in the caller's order", () => {
  expect(buildMediaToolInstructions(['generate_video', 'generate_image']).split('Examples:\n')[1]?.split('\n')).toEqual(
    [
      '<internal_tool>{"tool":"generate_video","prompt":"A slow pan across a futuristic city at dusk","model":"veo_3_1_fast"}</internal_tool>',
      '<internal_tool>{"tool":"generate_image","prompt":"A sunrise over snowy peaks","provider":"google","size":"1024x1024"}</internal_tool>',
      '<internal_tool>{"tool":"generate_image","prompt":"make the duck red, keep the pose and background","source_image_id":"img_abc123"}</internal_tool>',
    ],
  );
});
