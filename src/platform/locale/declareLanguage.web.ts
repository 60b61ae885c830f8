export function declareLanguage(code: string): void {
  document.documentElement.lang = code;
}
