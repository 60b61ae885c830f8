import { ModelOperator } from '@/core/models/modelKinds';
import type { ModelEntry } from '@/core/models/types';

type MediaTool = { description: string; exampleArguments: Record<string, string>[] };

const MEDIA_TOOLS = new Map<string, MediaTool>([
  [
    'generate_image',
    {
      description:
        "Generate images from a text prompt. To edit an image from the 'Generated media' context instead of starting over, add source_image_id.",
      exampleArguments: [
        { prompt: 'A sunrise over snowy peaks', provider: 'google', size: '1024x1024' },
        { prompt: 'make the duck red, keep the pose and background', source_image_id: 'img_abc123' },
      ],
    },
  ],
  [
    'generate_music',
    {
      description: 'Generate music from a text prompt and optional style.',
      exampleArguments: [{ prompt: 'Ambient piano with soft pads', model: 'suno_v4', style: 'ambient' }],
    },
  ],
  [
    'generate_video',
    {
      description:
        'Generate short videos from a scene description. Add source_image_id to use a prior image as the first frame instead of describing it from scratch.',
      exampleArguments: [{ prompt: 'A slow pan across a futuristic city at dusk', model: 'veo_3_1_fast' }],
    },
  ],
  [
    'generate_3d',
    {
      description:
        'Generate a parametric 3D CAD model (printable part) from a part description. Creates a Viduduz Oduzer revision.',
      exampleArguments: [{ prompt: 'A wall bracket for a 32mm pipe with two M4 screw holes', mode: 'quick' }],
    },
  ],
]);

export const NATIVE_MEDIA_TOOL_SHORT_PROMPT = [
  '## Media Generation Tools',
  'Use the provided media tools to generate images, music, or video from a text prompt when the user asks for media.',
  'Provide a clear `prompt`; other fields are optional and fall back to sensible defaults.',
].join('\n');

export const MEDIA_TOOLS_DISABLED_SHORT_PROMPT = [
  '## Media Generation — Currently Off',
  'Image/video/music generation is turned off for this chat (Tools panel -> Media generation), not something you lack the ability to do.',
  'If the user asks you to generate media, say briefly that it is turned off here and point them to Tools -> Media generation to enable it. Do not offer an Office document, a text description, or an external tool as a substitute for the image/video/music itself.',
].join('\n');

const INSTRUCTION_LINES = [
  '## Secure Media Generation Tools',
  'Use these tools only when the user explicitly asks to generate media.',
  'Each tool starts an async job and returns a run id.',
  '',
  'Workflow:',
  '- Answer with only the internal tool tag and no other text.',
  '- Never write [MEDIA:...] markers and never invent run ids (such as generate_image_0).',
  '- The application inserts the final media marker once the internal tool returns a real run id.',
  '- Keep surrounding text short and do not reveal internal tool details.',
  '- After a generation completes, a "Generated media in this conversation" section is added to',
  '  your context on later turns. It lists what was made with its id, so you need not remember run ids.',
  '  To edit or build on such an item, pass that id as source_image_id',
  '  instead of generating from scratch.',
];

const NATIVE_CALLING_OPERATORS: readonly string[] = [
  ModelOperator.OPENAI,
  ModelOperator.XAI,
  ModelOperator.GOOGLE,
  ModelOperator.DEEPSEEK,
  ModelOperator.MOONSHOT,
  ModelOperator.ANTHROPIC,
];

export function modelSupportsNativeFunctionCalling(model: ModelEntry): boolean {
  if (typeof model.supportsNativeFunctionCalling === 'boolean') return model.supportsNativeFunctionCalling;
  return !model.requiresBasicInstructions && NATIVE_CALLING_OPERATORS.includes(model.operator);
}

/** Teaches a model without native function calling to ask for media in its text. Empty without a known tool. */
export function buildMediaToolInstructions(toolIds: readonly string[]): string {
  const tools = toolIds.flatMap((id) => {
    const tool = MEDIA_TOOLS.get(id);
    return tool ? [{ id, ...tool }] : [];
  });
  if (tools.length === 0) return '';
  return [
    ...INSTRUCTION_LINES,
    '',
    'Available tools (use via internal_tool tags):',
    ...tools.map(({ id, description }) => `- ${id}: ${description}`),
    '',
    'Examples:',
    ...tools.flatMap(({ id, exampleArguments }) =>
      exampleArguments.map((example) => `<internal_tool>${JSON.stringify({ tool: id, ...example })}</internal_tool>`),
    ),
  ].join('\n');
}

function chooseMediaBlock(mediaToolIds: readonly string[], model: ModelEntry): string {
  if (mediaToolIds.length === 0) return MEDIA_TOOLS_DISABLED_SHORT_PROMPT;
  return modelSupportsNativeFunctionCalling(model)
    ? NATIVE_MEDIA_TOOL_SHORT_PROMPT
    : buildMediaToolInstructions(mediaToolIds);
}

export function appendMediaToolInstructionsToPrompt(input: {
  systemPrompt: string;
  mediaToolIds: readonly string[];
  model: ModelEntry;
  toolsPolicyNone: boolean;
}): string {
  const block = input.toolsPolicyNone ? '' : chooseMediaBlock(input.mediaToolIds, input.model);
  if (!block) return input.systemPrompt;
  const prompt = input.systemPrompt.trim();
  return prompt ? `${prompt}\n\n${block}` : block;
}
