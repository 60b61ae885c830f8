import { describe, expect, it } from 'vitest';
import { addedTexts } from './addedTexts';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { AddedTexts, TextTable } from './textTypes';

const textsOf = (tables: { common: TextTable; initialChat: TextTable }) =>
  new Map([...flattenTable(tables.common), ...flattenTable(tables.initialChat, 'initialChat.')]);
const en = textsOf(english);
const de = textsOf(german);

const added = Object.entries<AddedTexts>(addedTexts).flatMap(([area, texts]) =>
  Object.entries(texts).map(([name, text]) => ({ key: `added.${area}.${name}`, ...text })),
);
const pairs = [...[...de].map(([key, text]) => ({ key, en: en.get(key) ?? '', de: text })), ...added];

const placeholders = (text: string) => (text.match(/\{\{.*?\}\}/g) ?? []).sort().join();

describe('the text tables', () => {
  it('have their sizes', () => {
    const sizes: Record<string, number> = {};
    for (const key of en.keys()) {
      const area = key.replace(/^common\./, '').split('.')[0] ?? '';
      sizes[area] = (sizes[area] ?? 0) + 1;
    }
    expect(sizes).toEqual({
      back: 1,
      signup: 38,
      signin: 2,
      mobileAuth: 52,
      mobileNav: 13,
      chat: 331,
      chatList: 86,
      mediaStudio: 115,
      mobileKnowledgebase: 20,
      mobileSolutionHub: 8,
      mobileSettings: 245,
      navigation: 12,
      initialChat: 8,
    });
    expect([en.size, de.size]).toEqual([931, 925]);
  });

  it('have the same keys, but for six section names', () => {
    const englishOnly = ['knowledgebase', 'research', 'solutionsShort', 'studioShort', 'teamMembers', 'teamShort'];
    expect([...en.keys()].filter((key) => !de.has(key)).sort()).toEqual(
      englishOnly.map((name) => `navigation.${name}`),
    );
  });

  it('have a text with the same placeholders in both languages, added texts too', () => {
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
