/** Each sign with which markup begins, and the one that stands for it: no letter, and in no other text. */
const SEALS: Record<string, string> = { '<': '\uFFF0', '`': '\uFFF1', '[': '\uFFF2' };
const SIGNS = Object.fromEntries(Object.entries(SEALS).map(([sign, stand]) => [stand, sign]));

const MARKUP = /<(?=\||\/?(?:think|thought|internal|\w+_))|\[(?=MEDIA:)|(?<!`)`{3,}(?=tool|ya?ml)/gi;
const FENCE = /`{3,}/g;

const replaceSigns = (text: string, signs: RegExp) =>
  text.replace(signs, (found) => (SEALS[found.charAt(0)] ?? '').repeat(found.length));

export const holdsMarkup = (text: string) => text.search(MARKUP) !== -1;

export const sealMarkup = (text: string) => replaceSigns(text, MARKUP);

export const sealMarkupAndFences = (text: string) => replaceSigns(sealMarkup(text), FENCE);

export const unseal = (text: string) => text.replace(/[\uFFF0-\uFFF2]/g, (stand) => SIGNS[stand] ?? stand);
