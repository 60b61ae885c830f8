import { describe, expect, it } from 'vitest';
import { buildExternalVirtualPath, datasourceIconName } from './datasources';
import {
  isExternalFolderMentionData,
  isExternalSourceMentionData,
  isKnowledgebaseMentionData,
  isTeamSimGroupMentionData,
} from './mentionDataGuards';
import { createMentionInputValueFromText, isMentionInputComposerEmpty } from './mentionInputValue';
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
    [{ sourceType: 'NextCloud', sourceLabel: ' /Team/ ', path: '//a/b.pdf/' }, 'NextCloud://Team/a/b.pdf', 'IconCloud'],
    [{ sourceType: 'cifs', path: 'a' }, 'SMB://a', 'IconServer'],
    [{ sourceType: 'local' }, 'Files://', 'IconFolder'],
    [{ sourceType: undefined }, 'Files://', 'IconServer'],
  ])('shows the file %j as %s', (file, path, icon) => {
    expect([buildExternalVirtualPath(file), datasourceIconName(file.sourceType)]).toEqual([path, icon]);
  });

  it('takes a composer as empty only without text, mentions and chips', () => {
    expect(createMentionInputValueFromText('').segments).toEqual([]);
    expect(isMentionInputComposerEmpty(createMentionInputValueFromText(' '))).toBe(true);
    expect(isMentionInputComposerEmpty({ plainText: 'a' })).toBe(false);
    expect(isMentionInputComposerEmpty({ segments: [{ type: 'command' }] })).toBe(false);
    expect(isMentionInputComposerEmpty({ pastedContentChips: [{}] })).toBe(false);
  });

  it('tells data records apart by the fields they have, whatever the values', () => {
    const wikiPage = { sourceId: 's', sourceType: 'notion', entryId: 'e', entryTitle: 'T' };
    const member = { teamMemberId: 'm', displayName: 'M' };
    expect([isKnowledgebaseMentionData(wikiPage), isExternalSourceMentionData(wikiPage)]).toEqual([true, true]);
    expect(isExternalFolderMentionData({ connectorId: '', folderPath: '' })).toBe(true);
    expect([member, { ...member, entityType: 'sim_group' }].map(isTeamSimGroupMentionData)).toEqual([false, true]);
  });
});
