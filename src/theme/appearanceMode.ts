export type AppearanceMode = 'auto' | 'light' | 'dark';

export function isAppearanceMode(value: unknown): value is AppearanceMode {
  return value === 'auto' || value === 'light' || value === 'dark';
}

export function resolveAppearanceIsDark(mode: AppearanceMode, systemIsDark: boolean): boolean {
  return mode === 'auto' ? systemIsDark : mode === 'dark';
}
