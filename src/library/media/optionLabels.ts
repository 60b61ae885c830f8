import { findImageProvider } from '@/core/media/catalogs/imageProviders';

const PRIVACY_MODE_LABELS = new Map([
  ['direct', 'Direct'],
  ['quality-optimized', 'Quality Optimized'],
  ['maximum-privacy', 'Maximum Privacy'],
]);

/** Without the resolution that the catalog adds in parentheses. */
export function getImageQualityLabel(quality: string, providerId: string): string {
  const label = findImageProvider(providerId)?.qualities.find(({ value }) => value === quality)?.label;
  return label?.split(' (')[0] ?? quality.charAt(0).toUpperCase() + quality.slice(1);
}

export function getImageSizeLabel(size: string, providerId: string): string {
  return findImageProvider(providerId)?.sizes.find(({ value }) => value === size)?.label ?? size;
}

export const getPrivacyModeLabel = (mode: string) => PRIVACY_MODE_LABELS.get(mode) ?? mode;
