import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import { isView, type NativeView, type Phone } from './tree.ts';

/** A stretch of text in one style. */
export type Run = {
  text: string;
  style: NativeView['style'];
  /** As a canvas names it. */
  font: string;
  letterSpacing: number;
  /** Above and below the baseline, half of the spare line height each. */
  ascent: number;
  descent: number;
};

// The phones' own fonts aren't free. These two come close.
const FACES = {
  ios: import.meta.resolve('@expo-google-fonts/inter'),
  android: import.meta.resolve('@expo-google-fonts/roboto'),
};
const WEIGHTS = { 400: 'Regular', 500: 'Medium', 600: 'SemiBold', 700: 'Bold', 800: 'ExtraBold' };
/** Of the font size. Apple's font is set a little closer than its stand-in. */
const TRACKING = { ios: -0.012, android: 0 };

for (const [os, fonts] of Object.entries(FACES)) {
  for (const [weight, style] of Object.entries(WEIGHTS)) {
    for (const slant of ['', '_Italic']) {
      const name = `${weight}${style}${slant}`;
      const folder = fileURLToPath(new URL(name, fonts));
      const [file] = readdirSync(folder).filter((each) => each.endsWith('.ttf'));
      GlobalFonts.registerFromPath(`${folder}/${file}`, `${os}${weight}${slant}`);
    }
  }
}

function fontOf(
  { fontFamily, fontWeight = 400, fontStyle }: NativeView['style'],
  size: number,
  os: Phone['os'],
): string {
  const weight = { normal: 400, bold: 700 }[String(fontWeight)] ?? Number(fontWeight);
  if (fontFamily && /menlo|mono|courier/i.test(fontFamily)) return `${weight >= 600 ? 'bold ' : ''}${size}px monospace`;
  return `${size}px ${os}${Math.min(800, Math.max(400, weight))}${fontStyle === 'italic' ? '_Italic' : ''}`;
}

const canvas = createCanvas(1, 1).getContext('2d');
const measured = new Map<string, ReturnType<typeof canvas.measureText>>();

function measure(text: string, font: string) {
  const key = `${font} ${text}`;
  const known = measured.get(key);
  if (known) return known;
  canvas.font = font;
  const metrics = canvas.measureText(text);
  measured.set(key, metrics);
  return metrics;
}

export const widthOf = (text: string, { font, letterSpacing }: Run): number =>
  measure(text, font).width + text.length * letterSpacing;

const TRANSFORMS: Record<string, (text: string) => string> = {
  uppercase: (text) => text.toUpperCase(),
  lowercase: (text) => text.toLowerCase(),
};

/** The runs of a text and of the texts inside it, which inherit its style and how far it follows the text size. */
export function runsOf({ style, props, children }: NativeView, phone: Phone, inherited?: NativeView['style']): Run[] {
  const own = { ...inherited, ...style };
  // The background of the outermost text is painted with its view.
  if (!inherited) delete own.backgroundColor;
  const scale = Math.min(phone.fontScale, props.maxFontSizeMultiplier || Infinity);
  const size = (own.fontSize ?? 14) * scale;
  const font = fontOf(own, size, phone.os);
  const { fontBoundingBoxAscent: above, fontBoundingBoxDescent: below } = measure('x', font);
  const spare = own.lineHeight === undefined ? 0 : own.lineHeight * scale - above - below;
  const letterSpacing = (own.letterSpacing ?? 0) * scale + TRACKING[phone.os] * size;
  const transform = TRANSFORMS[own.textTransform ?? ''] ?? String;
  return children.flatMap((child) =>
    isView(child)
      ? runsOf(child, { ...phone, fontScale: scale }, own)
      : {
          text: transform(child),
          style: own,
          font,
          letterSpacing,
          ascent: above + spare / 2,
          descent: below + spare / 2,
        },
  );
}
