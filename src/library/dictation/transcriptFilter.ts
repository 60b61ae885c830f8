/** A speech-to-text model invents phrases when it hears silence or noise. These rules take them out again. */

/** Removed in this order, and inside longer words too. */
export const KNOWN_WHISPER_HALLUCINATION_PATTERNS: readonly string[] = [
  'this audio is not a reproduction of the audio in this video',
  'this audio is not a reproduction',
  'not a reproduction of the audio',
  'of the audio in this video',
  'thank you for watching',
  'thanks for watching',
  'please subscribe',
  'like and subscribe',
  'see you in the next video',
  'thank you for listening',
  'thank you.',
  'thank you',
  'thanks',
  'goodbye',
  'auf wiedersehen',
  'danke',
  'vielen dank',
  'silence',
  'subtitle',
  'subtitles by',
  'copyright',
  'all rights reserved',
];

/** A text is invented when at most this share of its words outlasts the stripping. */
const MAX_SURVIVING_SHARE = 0.25;
/** A text is also invented when one phrase makes up at least this share of its words. */
const MIN_PHRASE_SHARE = 0.6;

const PHRASE_MATCHERS = KNOWN_WHISPER_HALLUCINATION_PATTERNS.map(
  (phrase) => new RegExp(phrase.replaceAll('.', '\\.'), 'gi'),
);
const FIRST_TO_LAST_WORD_CHARACTER = /[\p{L}\p{N}](?:.*[\p{L}\p{N}])?/u;

const wordsOf = (text: string): string[] => text.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
const comparisonForm = (text: string) => wordsOf(text).join(' ');

/** Also drops the punctuation before the first and after the last word. */
export function stripWhisperHallucinations(text: string): string {
  const stripped = PHRASE_MATCHERS.reduce((rest, phrase) => rest.replace(phrase, ' '), text).replace(/\s+/g, ' ');
  return FIRST_TO_LAST_WORD_CHARACTER.exec(stripped)?.[0] ?? '';
}

/** True when known phrases make up most of the text. An empty text is none. */
export function isWhisperHallucination(text: string): boolean {
  if (text.trim() === '') return false;
  const wordCount = wordsOf(text).length;
  if (wordsOf(stripWhisperHallucinations(text)).length <= wordCount * MAX_SURVIVING_SHARE) return true;
  const spoken = comparisonForm(text);
  return KNOWN_WHISPER_HALLUCINATION_PATTERNS.some(
    (phrase) => spoken.includes(comparisonForm(phrase)) && wordsOf(phrase).length / wordCount >= MIN_PHRASE_SHARE,
  );
}

/** The stripped chunks, without invented ones and without a repeat of the chunk just before. */
export function dedupeTranscriptChunks(chunks: readonly string[]): string[] {
  return chunks
    .filter((chunk) => !isWhisperHallucination(chunk))
    .map(stripWhisperHallucinations)
    .filter(Boolean)
    .filter((chunk, index, kept) => comparisonForm(chunk) !== comparisonForm(kept[index - 1] ?? ''));
}

/** Returns "" when nothing of it was really said. */
export function mergeDictationChunkTranscripts(chunks: readonly string[]): string {
  const merged = dedupeTranscriptChunks(chunks).join(' ');
  return isWhisperHallucination(merged) ? '' : merged;
}
