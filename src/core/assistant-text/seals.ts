/** Each sign with which markup begins, and the one that stands for it: no letter, and in no other text. */
const SEALS: Record<string, string> = { '<': '\uFFF0', '`': '\uFFF1', '[': '\uFFF2' };
const SIGNS = Object.fromEntries(Object.entries(SEALS).map(([sign, stand]) => [stand, sign]));
const SEALED_FENCE = '\uFFF1\uFFF1\uFFF1';

// A phone's engine is slow at patterns, and fastest at those that begin with a few characters.
const TAG_OR_MARKER = /[<[](?=\||\/?(?:think|thought|internal|\w+_)|MEDIA:)/gi;

/** Most answers hold none. */
export const mayHoldMarkup = (text: string) =>
  ['<', '[MEDIA:', '```tool', '```y'].some((begun) => text.includes(begun));

export const sealMarkup = (text: string) =>
  text
    .replace(TAG_OR_MARKER, (sign) => SEALS[sign] ?? sign)
    .replaceAll('```tool', `${SEALED_FENCE}tool`)
    .replaceAll('```y', `${SEALED_FENCE}y`);

export const sealMarkupAndFences = (text: string) => sealMarkup(text).replaceAll('```', SEALED_FENCE);

export const unseal = (text: string) => text.replace(/[\uFFF0-\uFFF2]/g, (stand) => SIGNS[stand] ?? stand);
