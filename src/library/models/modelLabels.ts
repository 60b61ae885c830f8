import { ModelOperator } from '@/core/models/modelKinds';
import type { ChatView } from '@/core/settings/types';

type NamedModel = { name?: string } | null | undefined;

type TooltipOptions = {
  generating?: boolean;
  autoSelected?: boolean;
  temperature?: number;
  fallbackNote?: string;
};

export const COMPOSER_CHIP_MODEL_NAME_MAX_LENGTH = 12;

const GENERATING = 'Generating…';
const PARENTHESISED_PART = /\s+\([^)]+\)/g;
/** A parameter count such as " 27B", " 0.6B" or " 35B A3B". */
const SIZE_TOKEN = /\s+\d+(?:\.\d+)?[BMK](?:\s+A\d+B)?(?=\s|$)/gi;

export function formatCompactModelDisplayName(name: string, maxLength?: number): string {
  const compact = name
    .replace(/\s+Enterprise\b/i, '')
    .replace(/^Claude\s+/i, '')
    .replace(PARENTHESISED_PART, '')
    .replace(SIZE_TOKEN, '')
    .trim();
  return maxLength && compact.length > maxLength ? `${compact.slice(0, maxLength - 1).trimEnd()}…` : compact;
}

export function formatAutoComposerChipLabel(model?: NamedModel): string {
  if (!model?.name) return 'Auto';
  return `Auto (${formatCompactModelDisplayName(model.name, COMPOSER_CHIP_MODEL_NAME_MAX_LENGTH)})`;
}

export function formatAssistantMessageModelTooltip(
  model?: NamedModel,
  { generating, autoSelected, temperature, fallbackNote }: TooltipOptions = {},
): string {
  if (!model?.name) return generating ? GENERATING : 'AI Assistant response';

  const parts = [formatCompactModelDisplayName(model.name)];
  if (autoSelected) parts.unshift('Auto');
  if (Number.isFinite(temperature)) parts.push(`Temperature ${temperature}`);
  if (generating) parts.push(GENERATING);
  const tooltip = parts.join(' · ');
  return fallbackNote ? `${tooltip} (${fallbackNote})` : tooltip;
}

export function getModelOperatorLabel(operator: string): string {
  return operator === ModelOperator.LOCAL ? 'Internal' : operator;
}

export function shouldShowContextWindowChip(chatView: ChatView): boolean {
  return chatView === 'advanced';
}
