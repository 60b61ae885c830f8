/** Tells screen readers and translators which language the app shows. Phones offer no way to say so. */
export function declareLanguage(_code: string): void {}
