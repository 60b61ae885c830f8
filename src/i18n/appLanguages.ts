/** The first one is the default. */
export const appLanguageOptions = [
  { code: 'en', nativeLabel: 'English', englishLabel: 'English' },
  { code: 'de', nativeLabel: 'Deutsch', englishLabel: 'German' },
] as const;

type AppLanguageOption = (typeof appLanguageOptions)[number];
export type AppLocaleCode = AppLanguageOption['code'];

export const supportedAppLocaleCodes: readonly AppLocaleCode[] = appLanguageOptions.map(({ code }) => code);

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
