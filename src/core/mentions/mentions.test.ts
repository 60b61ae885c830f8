import { describe, expect, it } from 'vitest';
import { datasourceIconName } from './datasources';
import { serializeMentionPlainText } from './serializeMentionPlainText';
import type { MentionItem } from './types';

describe('mentions', () => {
  it.each([
    ['knowledgebase', { path: '  hr/leave ' }, '/kb hr/leave'],
    ['knowledgebase', { subKind: 'path', path: ' ' }, '/kb Title'],
    ['knowledgebase', {}, '@Title'],
    ['knowledgebase', undefined, '@Title'],
    ['files', { path: 'a/b.pdf' }, '@Title'],
  ])('a %s mention with %j reads %s', (namespace, data, text) => {
    expect(serializeMentionPlainText({ namespace, title: 'Title', data } as MentionItem)).toBe(text);
  });

  it.each([
    ['NextCloud', 'IconCloud'],
    ['cifs', 'IconServer'],
    ['local', 'IconFolder'],
    [undefined, 'IconServer'],
  ])('a source of the type %s has the icon %s', (type, icon) => {
    expect(datasourceIconName(type)).toBe(icon);
  });
});
