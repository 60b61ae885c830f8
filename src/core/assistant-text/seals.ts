/** Each sign with which markup begins, and in its place a character that no text may hold. */
const SEALS: Record<string, string> = { '<': '\uFDD0', '`': '\uFDD1', '[': '\uFDD2' };
const SIGNS = Object.fromEntries(Object.entries(SEALS).map(([sign, stand]) => [stand, sign]));
const MARKUP = /<(?=\||\/?(?:th|i|\w+_))|`(?=``)|\[(?=MEDIA:)/gi;

export const seal = (text: string) => text.replace(MARKUP, (sign) => SEALS[sign] ?? sign);

export const unseal = (text: string) => text.replace(/[\uFDD0-\uFDD2]/g, (stand) => SIGNS[stand] ?? stand);
