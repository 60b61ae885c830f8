import { describe, expect, it } from 'vitest';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { TextTable } from './textTypes';

const textsOf = (tables: { common: TextTable; initialChat: TextTable }) =>
  new Map([...flattenTable(tables.common), ...flattenTable(tables.initialChat, 'initialChat.')]);
const en = textsOf(english);
const de = textsOf(german);

const pairs = [...de].map(([key, text]) => ({ key, en: en.get(key) ?? '', de: text }));

const placeholders = (text: string) => (text.match(/\{\{.*?\}\}/g) ?? []).sort().join();

describe('the text tables', () => {
  it('have the same keys, but for six section names and the screens that are English in both', () => {
    const englishOnly = ['knowledgebase', 'research', 'solutionsShort', 'studioShort', 'teamMembers', 'teamShort'];
    expect(
      [...en.keys()].filter((key) => !de.has(key) && !/^common\.(workspace|mcpServers)\./.test(key)).sort(),
    ).toEqual(englishOnly.map((name) => `navigation.${name}`));
  });

  it('have a text with the same placeholders in both languages', () => {
    expect(pairs.filter((pair) => !pair.en || !pair.de || placeholders(pair.en) !== placeholders(pair.de))).toEqual([]);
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
