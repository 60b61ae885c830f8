export const spacing = { xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32 } as const;

export const radius = { sm: 8, md: 12, lg: 18, xl: 24, pill: 999 } as const;

export const typography = {
  fontFamily: 'System',
  fontFamilyAndroid: 'sans-serif',
  fontFamilyBrand: 'Inter',
  fontFamilyArabic: 'Noto Sans Arabic',
  fontFamilyMono: 'Menlo',
  display: 32,
  title: 26,
  heading: 20,
  body: 16,
  small: 13,
  tiny: 11,
} as const;

/** The sizes of the kit's own texts. */
export const fontSizes = {
  body: 14,
  caption: 13,
  value: 13,
  title: 16,
  screenTitle: 17,
  narrowLargeTitle: 24,
  largeTitle: 28,
  input: 15,
  chip: 12,
  rowAge: 10,
} as const;

/** How far a control fades while it is pressed, and while it can't be. */
export const opacity = { pressed: 0.7, disabled: 0.5 } as const;
