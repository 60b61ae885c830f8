import { expect, test } from 'vitest';
import { extensionFromDictationMime } from './audioChunks';
import {
  getDictationUnavailableReason,
  readDictationEnvironment,
  resolveDictationBackend,
} from './dictationEnvironment';
import { isWhisperHallucination, mergeDictationChunkTranscripts, stripWhisperHallucinations } from './transcriptFilter';

const browser = (userAgent: string, more = {}) => ({
  isSecureContext: true,
  MediaRecorder: {},
  webkitSpeechRecognition: {},
  navigator: { userAgent, mediaDevices: { getUserMedia() {} } },
  ...more,
});

test.each([
  [browser('Chrome/120 Safari/537'), 'native', /^$/],
  [browser('Version/17 Safari/605'), 'whisper', /^$/],
  [browser('Firefox/120', { MediaRecorder: undefined }), 'none', /not supported/],
  [browser('', { navigator: {}, webkitSpeechRecognition: undefined }), 'none', /Microphone access/],
  [browser('Chrome/120', { isSecureContext: false }), 'none', /secure connection/],
  [undefined, 'none', /this environment/],
])('the backend and the reason, case %#', (host, backend, reason) => {
  const env = readDictationEnvironment(host);
  expect(resolveDictationBackend(env)).toBe(backend);
  expect(getDictationUnavailableReason(env)).toMatch(reason);
});

test.each([
  ['audio/webm;codecs=opus', '.webm'],
  [' Video/MP4; codecs=x', '.m4a'],
  ['AUDIO/MPEG', '.mp3'],
  ['audio/mpeg;x=1', '.mpeg'],
  ['application', '.webm'],
])('a chunk of %s is a %s file', (type, extension) => expect(extensionFromDictationMime(type)).toBe(extension));

test.each([
  [' ', '', false],
  ['♪ … ♪', '', true],
  ['Thank you for watching!', '', true],
  ['Hello world. Thanks for watching', 'Hello world', true],
  ['I said thank you to him', 'I said to him', false],
  ['Danke schön', 'schön', false],
  ['Gedanken', 'Ge n', true],
  ['Subtitles by the community', 's by the community', false],
  ['𠮷\n野家 😀', '𠮷 野家', false],
])('%j strips to %j; invented: %s', (text, stripped, isInvented) => {
  expect([stripWhisperHallucinations(text), isWhisperHallucination(text)]).toEqual([stripped, isInvented]);
});

test.each([
  [['Hello', 'hello!', 'Thank you.', 'Hello', 'World'], 'Hello World'],
  [['Hello', 'World', 'Hello'], 'Hello World Hello'],
  [['thank', 'you'], ''],
])('the chunks %j merge to %j', (chunks, merged) => expect(mergeDictationChunkTranscripts(chunks)).toBe(merged));
