import { asRecord, finiteNumber, type UnknownRecord } from '@/core/values/narrow';

export const STORAGE_CATEGORY_ORDER = [
  'generated_images',
  'uploaded_images',
  'generated_music',
  'generated_videos',
  'knowledgebase_assets',
  'conversations',
] as const;

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB'];

export function buildCategoryRows(utilization: UnknownRecord) {
  return STORAGE_CATEGORY_ORDER.map((category) => {
    const stored = asRecord(asRecord(utilization.categories)?.[category]);
    return { category, count: finiteNumber(stored?.count) ?? 0, bytes: finiteNumber(stored?.bytes) ?? 0 };
  }).filter(({ count, bytes }) => count > 0 || bytes > 0);
}

export function formatBytes(bytes: unknown): string {
  let value = Math.max(0, finiteNumber(bytes) ?? 0);
  let unit = 0;
  for (; value >= 1024 && unit < UNITS.length - 1; unit++) value /= 1024;
  return `${value >= 100 || unit === 0 ? Math.round(value) : Math.round(value * 10) / 10} ${UNITS[unit]}`;
}
