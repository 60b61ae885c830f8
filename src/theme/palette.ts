/** The colour families by shade step. Screens take the semantic roles of the theme where one fits. */
export const palette = {
  blue: {
    50: '#EFF6FF',
    100: '#DBEAFE',
    200: '#BFDBFE',
    300: '#93C5FD',
    400: '#60A5FA',
    500: '#3B82F6',
    600: '#2563EB',
    700: '#1D4ED8',
    800: '#1E40AF',
    900: '#1E3A8A',
  },
  gray: {
    50: '#F9FAFB',
    100: '#F3F4F6',
    200: '#E5E7EB',
    300: '#D1D5DB',
    400: '#9CA3AF',
    500: '#6B7280',
    600: '#4B5563',
    700: '#374151',
    800: '#1F2937',
    900: '#111827',
  },
  green: { 100: '#DCFCE7', 400: '#4ADE80', 500: '#22C55E', 700: '#15803D' },
  amber: { 100: '#FEF3C7', 200: '#FDE68A', 400: '#FBBF24', 500: '#F59E0B', 700: '#B45309', 800: '#92400E' },
  red: { 100: '#FEE2E2', 300: '#FCA5A5', 400: '#F87171', 500: '#EF4444', 600: '#DC2626', 700: '#B91C1C' },
  purple: {
    50: '#FAF5FF',
    100: '#F3E8FF',
    200: '#E9D5FF',
    300: '#D8B4FE',
    400: '#C084FC',
    500: '#A855F7',
    600: '#9333EA',
    700: '#7E22CE',
    950: '#3B0764',
  },
  indigo: { 300: '#A5B4FC', 400: '#818CF8', 500: '#6366F1', 600: '#4F46E5' },
  violet: { 400: '#A78BFA', 800: '#5B21B6' },
  rose: { 50: '#FFF1F2', 200: '#FECDD3', 500: '#F43F5E', 600: '#E11D48', 900: '#881337' },
  slate: { 900: '#0F172A', 950: '#020617' },
  orange: { 500: '#F97316' },
  custom: {
    pageWashLight: '#F5F5F5',
    warmCharcoal: '#1A1D23',
    authDarkBg: '#202123',
    rowHoverDark: '#323842',
    brandPurpleStart: '#5D5FEF',
    brandPurpleEnd: '#4A4CD6',
    scrollbarThumb: '#CCCCCC',
    scrollbarThumbHover: '#AAAAAA',
    scrollbarTrackHover: '#F2F2F2',
  },
} as const;

export function withOpacity(color: string, opacity: number): string {
  const alpha = Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0');
  return `${color}${alpha}`;
}
