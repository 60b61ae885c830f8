import { describe, expect, it } from 'vitest';
import type { AppLocaleCode } from './appLanguages';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';

const en = new Map(flattenTable(english));
const translations: Record<Exclude<AppLocaleCode, 'en'>, typeof german> = { de: german };

const placeholders = (text: string) => (text.match(/\{\{.*?\}\}/g) ?? []).sort().join();

describe.each(Object.entries(translations))('the texts in "%s"', (_code, tables) => {
  const translated = new Map(flattenTable(tables));
  const pairs = [...translated].map(([key, text]) => ({ key, english: en.get(key) ?? '', text }));

  it('have the same keys, but for six section names and the screens that are English everywhere', () => {
    const englishOnly = ['knowledgebase', 'research', 'solutionsShort', 'studioShort', 'teamMembers', 'teamShort'];
    expect(
      [...en.keys()].filter((key) => !translated.has(key) && !/^common\.common\.(workspace|mcpServers)\./.test(key)),
    ).toEqual(englishOnly.map((name) => `common.navigation.${name}`));
  });

  it('have the same placeholders', () => {
    expect(
      pairs.filter((pair) => !pair.english || !pair.text || placeholders(pair.english) !== placeholders(pair.text)),
    ).toEqual([]);
  });

  it('have both forms of every plural pair', () => {
    const stems = (suffix: string) =>
      pairs
        .filter(({ key }) => key.endsWith(suffix))
        .map(({ key }) => key.slice(0, -suffix.length))
        .sort();
    expect(stems('_one')).toEqual(stems('_other'));
  });
});
