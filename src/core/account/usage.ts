import { DAY_MS } from '@/core/time/units';
import { asList, asRecord, finiteNumber, recordsIn, trimmedText, type UnknownRecord } from '@/core/values/narrow';

export const USAGE_PERIODS = [
  { value: '7d', days: 7 },
  { value: '30d', days: 30 },
  { value: '90d', days: 90 },
] as const;
export type UsagePeriod = (typeof USAGE_PERIODS)[number]['value'];

const DEFAULT_PERIOD_DAYS = 30;

export function buildUsageDateRange(period: string, now = Date.now()) {
  const days = USAGE_PERIODS.find(({ value }) => value === period)?.days ?? DEFAULT_PERIOD_DAYS;
  return { start_date: new Date(now - days * DAY_MS).toISOString(), end_date: new Date(now).toISOString() };
}

export function buildUsageQueryString(period: string, now = Date.now()): string {
  return new URLSearchParams(buildUsageDateRange(period, now)).toString();
}

export function summarizeUsage(answer: UnknownRecord) {
  const data = asRecord(answer.data);
  const keys = recordsIn(data?.usage_by_key)
    .map((row) => ({
      description: trimmedText(row.description) ?? 'API key',
      isPrimary: row.is_primary === true,
      zindlesSpent: finiteNumber(row.zindles_spent) ?? 0,
      apiCalls: finiteNumber(row.api_calls) ?? 0,
      modelsUsed: asList(row.models_used).filter(Boolean),
    }))
    .sort((a, b) => Number(b.isPrimary) - Number(a.isPrimary) || b.zindlesSpent - a.zindlesSpent);
  const sum = (field: 'zindlesSpent' | 'apiCalls') => keys.reduce((total, key) => total + key[field], 0);
  return { totalZindles: finiteNumber(data?.total_zindles) ?? sum('zindlesSpent'), totalCalls: sum('apiCalls'), keys };
}

/** The separators are the same in every language. */
export function formatZindlesAmount(amount: number): string {
  const [whole = '', decimals] = String(Math.round(amount * 100) / 100).split('.');
  return whole.replace(/\B(?=(\d{3})+$)/g, ',') + (decimals ? `.${decimals}` : '');
}
