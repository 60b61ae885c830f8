import { LETTER_RANGE_BOUNDS } from './letterRanges';

type NameErrorKey = `common.signup.registration.errors.${'nameRequired' | 'nameTooShort' | 'nameInvalidChars'}`;

const MIN_LENGTH = 2;
const JOINING_CHARACTER = /[\s'-]/;

/** Looked up in our own table: `\p{L}` knows only the Unicode version of the running engine. */
function isLetter(codePoint: number): boolean {
  const nextBound = LETTER_RANGE_BOUNDS.findIndex((bound) => bound > codePoint);
  return nextBound % 2 === 1;
}

function isNameCharacter(character: string): boolean {
  return JOINING_CHARACTER.test(character) || isLetter(character.codePointAt(0) ?? 0);
}

/** The message to show under a name field, or nothing when the name is acceptable. */
export function validateName(
  text: string,
  label: string,
  translate: (key: NameErrorKey, values: { name: string }) => string,
): string | undefined {
  const name = text.trim();
  const values = { name: label };
  if (name === '') return translate('common.signup.registration.errors.nameRequired', values);
  if (name.length < MIN_LENGTH) return translate('common.signup.registration.errors.nameTooShort', values);
  if (Array.from(name).every(isNameCharacter)) return undefined;
  return translate('common.signup.registration.errors.nameInvalidChars', values);
}
