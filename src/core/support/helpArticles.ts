import { asText, recordsIn, trimmedText } from '@/core/values/narrow';

export type HelpArticle = { id: string; filename: string; title: string };

const baseOf = (code: string) => code.toLowerCase().split('-')[0];

/** Returns the offered code that fits best, as the portal wrote it. */
export function pickDocsLanguage(available: readonly string[], language = 'en'): string | null {
  const equalTo = (wanted: string) => available.find((code) => code.toLowerCase() === wanted.toLowerCase());
  const sameBase = available.find((code) => baseOf(code) === baseOf(language));
  return equalTo(language) ?? sameBase ?? equalTo('en') ?? available[0] ?? null;
}

export function normalizeDocsList(list: unknown): HelpArticle[] {
  return recordsIn(list)
    .flatMap((record) => {
      const filename = asText(record.filename);
      if (!filename) return [];
      const stem = filename.replace(/\.md$/i, '');
      return { id: asText(record.id) ?? stem, filename, title: trimmedText(record.title) ?? stem };
    })
    .sort((a, b) => a.title.localeCompare(b.title));
}
