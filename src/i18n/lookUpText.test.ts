import { describe, expect, it } from 'vitest';
import type { AppLocaleCode } from './appLanguages';
import { lookUpText } from './lookUpText';
import type { TextValues } from './textTypes';
import { translate } from './translate';

describe('lookUpText', () => {
  it.each<[AppLocaleCode, string, TextValues, string]>([
    ['de', 'navigation.settings', {}, 'Einstellungen'],
    ['de', 'navigation.knowledgebase', {}, 'Knowledgebase'],
    ['de', 'common.frame.reload', {}, 'Neu laden'],
    ['en', 'common.chatList.stats.responses', { count: 1 }, '1 response'],
    ['en', 'common.chatList.stats.responses', { count: 0 }, '0 responses'],
    ['de', 'common.chatList.stats.responses', { count: 2 }, '2 Antworten'],
    ['en', 'common.mobileSettings.usage.totalCalls', { count: 1 }, '1 requests in this period'],
    ['en', 'common.chatList.delete.body', { title: '<a> & $& {{title}}' }, 'Delete "<a> & $& {{title}}" permanently?'],
    ['en', 'common.chatList.delete.body', { title: 'תה' }, '\u200eDelete "\u2068תה\u2069" permanently?'],
    ['en', 'common.mediaStudio.runs.status.pending', { defaultValue: 'pending' }, 'Queued'],
    ['en', 'common.mediaStudio.runs.status.constructor', { defaultValue: 'constructor' }, 'constructor'],
    ['en', 'common.chatList.delete.body', { title: '$t(common.back)' }, 'Delete "$t(common.back)" permanently?'],
    ['en', 'common.chat', {}, 'common.chat'],
  ])('%s: %s with %j', (language, key, values, expected) => {
    expect(lookUpText(language, 'common', key, values)).toBe(expected);
  });

  it('keeps the namespaces apart', () => {
    expect(lookUpText('en', 'initialChat', 'greeting', { firstName: 'Ada' })).toBe('Hi Ada');
    // @ts-expect-error -- a key that the namespace lacks must not compile
    expect(translate('greeting')).toBe('greeting');
  });
});
