/**
 * Defines the models on offer and turns a model id into the id and name pair that refers to it.
 * The constants hold type descriptions and reusable traits; model() starts each entry from common
 * defaults and lays the traits over them. modelReference() then searches the finished list.
 */
const STANDARD = 'AI for everyday tasks';
const REASONING = 'AI for complex reasoning and analysis tasks';
const CODING = 'AI for code generation and programming assistance';
const RESEARCH = 'Specialized AI for research tasks';
const PII = 'AI for handling personally identifiable information securely';
const BETA = 'New AI technology for beta testing';

/** The model that answers when the choice is left to the portal. */
export const AUTO_CHOICE = 'gpt-5.4';

const OPENAI = { operator: 'OpenAI', iconFile: 'openai.svg', defaultTemperature: 1 };
const ANTHROPIC = { operator: 'Anthropic', iconFile: 'anthropic.svg' };
const GOOGLE = { operator: 'Google', iconFile: 'gemini.svg' };
const LARGE_OUTPUT = { outputTokenLimit: 128_000 };
const SEES = { supportsVision: true };
const REASONS = { supportsReasoningEffort: true };
const VERBOSITY = { supportsVerbosity: true };

/**
 * The inferred return type covers the base fields and the defaults. Keys that come only from
 * traits, such as operator or supportsVision, are present at run time but unknown to the compiler.
 */
function model(id: string, name: string, modelType: string, index: number, ...traits: object[]) {
  const defaults = { tokenLimit: 1_048_576, prompt: '', enabled: true, defaultTemperature: 0.7, starred: false };
  const entry = { id, index, name, modelType, ...defaults };
  // Traits apply from left to right, and the last one wins. For Gemma, GOOGLE sets the operator
  // and the icon, then the final object changes the operator to OpenSource and leaves gemini.svg
  // in place. Only the new entry is written to, so the shared traits stay unchanged.
  for (const trait of traits) Object.assign(entry, trait);
  return entry;
}

/**
 * Entries stand in ascending order of index, which may be a fraction: 0.35 falls between 0 and 6.
 */
export const MODELS = [
  model('gpt-5.4', 'GPT-5.4 Enterprise', STANDARD, 0, OPENAI, LARGE_OUTPUT, SEES, VERBOSITY),
  model('gpt-5.6-sol', 'GPT-5.6 Sol', REASONING, 0.35, OPENAI, LARGE_OUTPUT, SEES, REASONS, VERBOSITY, {
    starred: true,
  }),
  model('gpt-4.1', 'GPT-4.1', STANDARD, 6, OPENAI, { enabled: false }),
  model('gemini-3.5-flash', 'Gemini 3.5 Flash', STANDARD, 7.5, GOOGLE, SEES),
  model('gemma-4-26b-a4b', 'Gemma 4 26B A4B', PII, 11, GOOGLE, { operator: 'OpenSource', tokenLimit: 262_144 }),
  model('deepseek-v4-pro', 'DeepSeek V4 Pro', REASONING, 25, LARGE_OUTPUT, REASONS, {
    operator: 'DeepSeek',
    iconFile: 'deepseek.svg',
    defaultTemperature: 1,
  }),
  model('grok-4.5', 'Grok 4.5', REASONING, 26.5, SEES, REASONS, VERBOSITY, { operator: 'xAI', iconFile: 'grok.svg' }),
  model('claude-opus-4-8', 'Claude Opus 4.8', REASONING, 33.5, ANTHROPIC, LARGE_OUTPUT, SEES, REASONS, {
    supportsFastMode: true,
    starred: true,
  }),
  model('claude-sonnet-5', 'Claude Sonnet 5', REASONING, 34.8, ANTHROPIC, LARGE_OUTPUT, SEES, REASONS, {
    defaultTemperature: 1,
    fixedTemperature: true,
  }),
  model('sonar-pro', 'Sonar Pro', RESEARCH, 40, OPENAI, { iconFile: 'perplexity.svg', tokenLimit: 200_000 }),
  model('qwen3-coder', 'Qwen 3 Coder', CODING, 51, {
    operator: 'OpenSource',
    iconFile: 'qwen.svg',
    tokenLimit: 131_072,
  }),
  model('kimi-k3', 'Kimi K3', BETA, 51.5, SEES, {
    operator: 'Moonshot',
    iconFile: 'moonshot.png',
    outputTokenLimit: 32_768,
    defaultTemperature: 1,
    fixedTemperature: true,
  }),
];

export type ModelReference = { id: string; name: string };

export function modelReference(id: string): ModelReference {
  // An id that is not in the list serves as its own name, so the result always has one. Disabled
  // models are found too: gpt-4.1 still gives "GPT-4.1".
  return { id, name: id === 'auto' ? 'Auto' : (MODELS.find((entry) => entry.id === id)?.name ?? id) };
}
