import { expect, it } from 'vitest';
import { detectPluginsForMessage, type PluginDetectionOptions } from './detectPluginsForMessage';

const EVERYTHING = 'make a video, make a track, draw an image, email to durererad, 3 × 4, look up www.a.de';

it.each<[string, PluginDetectionOptions, string[]]>([
  [EVERYTHING, {}, ['webget', 'websearch', 'python-calculator', 'durererad', 'email', 'image']],
  [EVERYTHING, { maxMatches: -3 }, ['webget']],
  [
    EVERYTHING,
    { maxMatches: 0, privacyLevel: 'local' },
    ['python-calculator', 'durererad', 'email', 'image', 'music', 'video'],
  ],
  ['https://example.com', { availablePluginIds: ['webfetch', 'web_retrieve'] }, ['web_retrieve']],
  ['https://example.com', { availablePluginIds: ['email'] }, []],
  ['SUCHE\ndazu das Netz ab', {}, ['websearch']],
  ['my address', {}, []],
  [' \n', {}, []],
])('%j with %j proposes %j', (message, options, ids) => {
  expect(detectPluginsForMessage(message, options).map(({ id }) => id)).toEqual(ids);
});

it('gives a keyword as the reason before a pattern', () => {
  expect(detectPluginsForMessage('Please LOOK  up www.example.com')).toEqual([
    { id: 'webget', reason: 'Matched pattern "\\bwww\\.\\S+"' },
    { id: 'websearch', reason: 'Matched keyword "look up"' },
  ]);
});
