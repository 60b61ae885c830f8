/** An iPhone curls quotes while people type, other keyboards don't, and some write "é" as two characters. */
export function plainQuotes(text: string): string {
  return text.normalize('NFC').replaceAll(/[‘’‚]/g, "'").replaceAll(/[“”„]/g, '"');
}

/** For comparing what people look for with a text, whatever their case and quotes, and the dots of a Turkish "i". */
export const searchable = (text: string) =>
  plainQuotes(text)
    .toLowerCase()
    .replaceAll(/i\u0307|ı/g, 'i');
