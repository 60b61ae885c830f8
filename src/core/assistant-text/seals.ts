/** Each sign with which markup begins, and the one that stands for it: no letter, and in no other text. */
const SEALS: Record<string, string> = { '<': '\uFFF0', '`': '\uFFF1', '[': '\uFFF2' };
const SIGNS = Object.fromEntries(Object.entries(SEALS).map(([sign, stand]) => [stand, sign]));
const MARKUP = /<(?=\||\/?(?:think|thought|internal|\w+_))|`(?=``)|\[(?=MEDIA:)/gi;

export const seal = (text: string) => text.replace(MARKUP, (sign) => SEALS[sign] ?? sign);

export const unseal = (text: string) => text.replace(/[\uFFF0-\uFFF2]/g, (stand) => SIGNS[stand] ?? stand);
