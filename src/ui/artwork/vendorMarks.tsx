// The marks that tell the model vendors apart. Those of Grok and Llama are our own.
import { Path, type SvgProps } from 'react-native-svg';
import { artworkColors, fixedColors } from '@/theme/fixedColors';
import { Drawing } from './Drawing';
import { vendorOutlines } from './vendorOutlines';

/** Every outline is drawn on a grid of this size, and scaled to its mark's view box. */
const GRID = 24;
const FILL_CONTAINER = { width: '100%', height: '100%' };
const WHITE_ICON = { width: 24, height: 24, fill: fixedColors.white };

type MarkProps = SvgProps & { box: readonly [width: number, height: number]; outline: string; ink?: string };

function Mark({ box: [width, height], outline, ink, ...props }: MarkProps) {
  return (
    <Drawing viewBox={`0 0 ${width} ${height}`} {...props}>
      <Path d={outline} transform={`scale(${width / GRID} ${height / GRID})`} fillRule="evenodd" fill={ink} />
    </Drawing>
  );
}

/** A mark in the fixed dark grey, which no caller's colour changes. */
function InkMark(props: MarkProps) {
  return <Mark {...FILL_CONTAINER} {...props} ink={artworkColors.vendorInk} />;
}

/** The mark uses the caller's `color`. */
export function SvgAnthropic(props: SvgProps) {
  return <Mark box={[24, 24]} outline={vendorOutlines.anthropic} {...props} ink="currentColor" />;
}

/** The mark is white unless the caller passes a `fill`. */
export function SvgApple(props: SvgProps) {
  return <Mark box={[24, 24]} outline={vendorOutlines.apple} {...WHITE_ICON} {...props} />;
}

export function SvgDeepseek(props: SvgProps) {
  return <InkMark box={[512, 510]} outline={vendorOutlines.deepseek} {...props} />;
}

export function SvgGemini(props: SvgProps) {
  return <Mark box={[16, 16]} outline={vendorOutlines.gemini} {...props} ink={artworkColors.vendorInk} />;
}

export function SvgGrok(props: SvgProps) {
  return <InkMark box={[34, 32]} outline="M15 1 4 14h6.5L9 23l11-13h-6.5Z" {...props} />;
}

/** Our own logo, for every model without a mark of its own. */
export function SvgTalvenor(props: SvgProps) {
  return <InkMark box={[512, 512]} outline="M2 3h20l-2.5 5h-15ZM6 10h5v12l-5-5ZM13 10h5v7l-5 5Z" {...props} />;
}

export function SvgLlama(props: SvgProps) {
  const animal = 'M6 1l2 3h2v8h9a2 2 0 0 1 2 2v9h-3v-5H9v5H6V9H2V6l3-1.5Z';
  return <InkMark box={[800, 800]} outline={animal} {...props} />;
}

export function SvgMeta(props: SvgProps) {
  return <InkMark box={[800, 800]} outline={vendorOutlines.meta} {...props} />;
}

/** The mark is white unless the caller passes a `fill`. */
export function SvgMicrosoft(props: SvgProps) {
  const squares = 'M3 3h8v8H3ZM13 3h8v8h-8ZM3 13h8v8H3ZM13 13h8v8h-8Z';
  return <Mark box={[24, 24]} outline={squares} {...WHITE_ICON} {...props} />;
}

/** From the top down, on a grid of seven blocks. Each row has a grey of its own. */
const MISTRAL_ROWS = [
  'M1 1h1v1H1ZM5 1h1v1H5Z',
  'M1 2h2v1H1ZM4 2h2v1H4Z',
  'M1 3h5v1H1Z',
  'M1 4h1v1H1ZM3 4h1v1H3ZM5 4h1v1H5Z',
  'M0 5h3v1H0ZM4 5h3v1H4Z',
];

export function SvgMistral(props: SvgProps) {
  return (
    <Drawing viewBox="0 0 512 512" {...FILL_CONTAINER} {...props}>
      {MISTRAL_ROWS.map((row, index) => (
        <Path key={row} d={row} transform={`scale(${512 / 7})`} fill={artworkColors.vendorGreys[index]} />
      ))}
    </Drawing>
  );
}

export function SvgOpenai(props: SvgProps) {
  return <InkMark box={[800, 800]} outline={vendorOutlines.openai} {...props} />;
}

export function SvgPerplexity(props: SvgProps) {
  return <InkMark box={[24, 24]} outline={vendorOutlines.perplexity} {...props} />;
}

export function SvgQwen(props: SvgProps) {
  return <InkMark box={[12, 12]} outline={vendorOutlines.qwen} {...props} />;
}
