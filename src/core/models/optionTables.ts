import type { ChatAiSettings } from '@/core/settings/types';
import type { ModelEntry } from './types';

export type ModelOption<Value extends string = string> = { value: Value; label: string; description: string };
export type Verbosity = NonNullable<ChatAiSettings['verbosity']>;
export type MaxOutputMode = NonNullable<ChatAiSettings['maxOutputMode']>;

export const VERBOSITY_OPTIONS: readonly ModelOption<Verbosity>[] = [
  { value: 'low', label: 'Low', description: 'Concise responses' },
  { value: 'medium', label: 'Medium', description: 'Balanced detail' },
  { value: 'high', label: 'High', description: 'More detailed responses' },
];

export const MAX_OUTPUT_OPTIONS: readonly ModelOption<MaxOutputMode>[] = [
  { value: 'auto', label: 'Auto', description: 'Use a generous 32k output cap for normal chats.' },
  {
    value: 'max',
    label: 'MAX',
    description:
      "MAX mode lifts the output cap to the model's full output window. Most chats don't need this and it can significantly increase cost.",
  },
];

export const FAST_MODE_OPTIONS: readonly ModelOption<'off' | 'on'>[] = [
  { value: 'off', label: 'Off', description: 'Standard output throughput' },
  { value: 'on', label: 'On', description: 'Premium output throughput; uses more capacity per response.' },
];

export const EXTENDED_CACHE_RETENTION_OPTIONS: readonly ModelOption<'off' | 'on'>[] = [
  { value: 'off', label: 'Off', description: 'Standard prompt cache lifetime' },
  { value: 'on', label: 'On', description: 'Keeps this chat responsive when you come back to it later.' },
];

export function findOption<Value extends string>(
  options: readonly ModelOption<Value>[],
  value: unknown,
): ModelOption<Value> | undefined {
  return options.find((option) => option.value === value);
}

export function getVerbosityLabel(value?: string | null): string {
  return findOption(VERBOSITY_OPTIONS, value)?.label ?? 'Medium';
}

export function getMaxOutputModeLabel(value?: string | null): string {
  return findOption(MAX_OUTPUT_OPTIONS, value)?.label ?? 'Auto';
}

export function getFastModeLabel(enabled: boolean): string {
  return enabled ? 'On' : 'Off';
}

export function getDefaultVerbosityForModel(_model?: ModelEntry | null): Verbosity {
  return 'medium';
}

export function getDefaultMaxOutputMode(): MaxOutputMode {
  return 'auto';
}

export function getDefaultFastMode(): boolean {
  return false;
}

export function getDefaultExtendedCacheRetention(): boolean {
  return false;
}
