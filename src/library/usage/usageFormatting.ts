import { parseTime } from '@/core/time/parseTime';
import { finiteNumber } from '@/core/values/narrow';
import { presentRecords, type Maybe } from '@/library/values/records';

export type UsageStatRow = { usage_cost_eur?: number; usage_count?: number };

const DEFAULT_LOCALE = 'de-DE';

export function formatUsageCostEur(amount: number, locale = DEFAULT_LOCALE): string {
  const digits = { minimumFractionDigits: 4, maximumFractionDigits: 4 };
  return new Intl.NumberFormat(locale, { style: 'currency', currency: 'EUR', ...digits }).format(amount);
}

/** The most expensive first; of equal ones, the most used. */
export function sortUsageStatRows<Row extends UsageStatRow>(rows: Maybe<readonly Row[]>): Row[] {
  const descending = (a: unknown, b: unknown) => (finiteNumber(b) ?? 0) - (finiteNumber(a) ?? 0);
  return presentRecords(rows).sort(
    (a, b) => descending(a.usage_cost_eur, b.usage_cost_eur) || descending(a.usage_count, b.usage_count),
  );
}

/** A limit of 0 or less means no limit. */
export function rateLimitUsedPercent(used: number, limit: number): number {
  return limit > 0 ? Math.min(100, Math.round((used * 100) / limit)) : 0;
}

export function formatRateLimitProgress(used: number, limit: number): string {
  return limit > 0 ? `${used} / ${limit} (${rateLimitUsedPercent(used, limit)}%)` : String(used);
}

export function formatRateLimitResetTime(resetTime: string, locale = DEFAULT_LOCALE): string {
  const time = parseTime(resetTime);
  if (time === undefined) return resetTime;
  return new Intl.DateTimeFormat(locale, { dateStyle: 'short', timeStyle: 'short' }).format(time);
}
