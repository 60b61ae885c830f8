/** The information sheet's content as plain texts. Messages arrive unchecked, so no stored value is rendered as it is. */
import { parseTime } from '@/core/time/parseTime';
import { finiteNumber } from '@/core/values/narrow';
import { displayValue } from '@/core/web-tools/boundedJson';
import type { Translate } from '@/i18n/translate';

export type InfoAccent = 'agent' | 'privacy' | 'branching';

export type InfoLine =
  | { kind: 'row'; label: string; value: string; supplemental?: string; valueBold?: boolean; accent?: InfoAccent }
  | { kind: 'file'; filename: string; details: string }
  | { kind: 'bullet'; text: string; notes?: string[] }
  | { kind: 'subtitle' | 'disclaimer'; text: string };

export type InfoSection = { title?: string; accent?: InfoAccent; lines: InfoLine[] };

/** A value of any kind as text; undefined when it isn't set. */
export function shown(value: unknown): string | undefined {
  return value === undefined || value === null || value === '' ? undefined : displayValue(value);
}

/** No row without a value. */
export function row(label: string, value: unknown, supplemental?: string): InfoLine[] {
  const text = shown(value);
  return text === undefined ? [] : [{ kind: 'row', label, value: text, supplemental }];
}

export function bullet(text: string | undefined, notes?: string[]): InfoLine[] {
  return text ? [{ kind: 'bullet', text, notes }] : [];
}

/** No block without lines. */
export function block(title: string, lines: InfoLine[]): InfoLine[] {
  return lines.length > 0 ? [{ kind: 'subtitle', text: title }, ...lines] : [];
}

export function countText(unit: 'tokens' | 'chars' | 'words', value: unknown, t: Translate): string | undefined {
  const count = finiteNumber(value);
  return count ? t(`common.chat.messageInfo.${unit}`, { count }) : undefined;
}

export function timeText(value: unknown): string | undefined {
  const date = new Date(finiteNumber(value) ?? parseTime(value) ?? Number.NaN);
  if (Number.isNaN(date.getTime())) return undefined;
  return new Intl.DateTimeFormat(undefined, { dateStyle: 'short', timeStyle: 'short' }).format(date);
}
