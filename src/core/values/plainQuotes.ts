/** An iPhone curls quotes while people type, other keyboards don't, and some write "é" as two characters. */
export function plainQuotes(text: string): string {
  return text.normalize('NFC').replaceAll(/[‘’‚]/g, "'").replaceAll(/[“”„]/g, '"');
}

const PLAIN = /^[\n -~]*$/;
/** Accents, vowel signs and the hamza of "أحمد", which many people leave out when they search. */
const LEFT_OUT = /[\u0300-\u036f\u0591-\u05c7\u064b-\u065f\u0670\u0640]/g;
/** Letters that another keyboard lacks, or has on a key of its own. */
const ALIKE: Record<string, string> = { ı: 'i', đ: 'd', ł: 'l', ø: 'o', ى: 'ي', ی: 'ي', ک: 'ك' };

/** For comparing what people look for with a text, whatever their case, accents, quotes and keyboard. */
export function searchable(text: string): string {
  if (PLAIN.test(text)) return text.toLowerCase();
  const letters = plainQuotes(text.normalize('NFKD').replaceAll(LEFT_OUT, ''));
  return letters.toLowerCase().replaceAll(/[ıđłøىیک]/g, (letter) => ALIKE[letter] ?? letter);
}
