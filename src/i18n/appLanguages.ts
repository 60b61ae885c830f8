/** The first code is the default. */
export const supportedAppLocaleCodes = ['en', 'de'] as const;

export type AppLocaleCode = (typeof supportedAppLocaleCodes)[number];

interface AppLanguageOption {
  code: AppLocaleCode;
  nativeLabel: string;
  englishLabel: string;
}

export const appLanguageOptions: readonly AppLanguageOption[] = [
  { code: 'en', nativeLabel: 'English', englishLabel: 'English' },
  { code: 'de', nativeLabel: 'Deutsch', englishLabel: 'German' },
];

type LanguageTag = string | null | undefined;

export function isSupportedAppLocale(code: unknown): code is AppLocaleCode {
  return supportedAppLocaleCodes.some((supported) => supported === code);
}

function baseLanguage(tag: LanguageTag): string | undefined {
  return tag?.split('-')[0]?.toLowerCase();
}

export function resolveToSupportedAppLocale<Code extends string>(
  tag: LanguageTag,
  supported: readonly Code[],
): Code | 'en' {
  const base = baseLanguage(tag);
  return supported.find((code) => code === tag) ?? supported.find((code) => code === base) ?? supported[0] ?? 'en';
}

export function mapDeviceLanguageToSupported<Code extends string>(
  tag: LanguageTag,
  supported: readonly Code[],
): Code | 'en' {
  return resolveToSupportedAppLocale(tag?.toLowerCase(), supported);
}

export function getAppLanguageOptionsForSupported(supported: readonly string[]): AppLanguageOption[] {
  return appLanguageOptions.filter((option) => supported.includes(option.code));
}

/** "System" reads the same in every language. */
export function getAppLanguageLabel(tag: LanguageTag): string {
  const base = baseLanguage(tag);
  return appLanguageOptions.find((option) => option.code === base)?.nativeLabel ?? 'System';
}
