// Plain marks of our own that tell the model vendors apart; none is a vendor's trademark artwork.
import { G, Path, Rect, type SvgProps } from 'react-native-svg';
import { artworkColors, fixedColors } from '@/theme/fixedColors';
import { Drawing } from './Drawing';

/** Every outline uses a grid of this size and scaled to its mark's view box. */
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
  return (
    <Mark box={[24, 24]} outline="M10 3h4l8 18h-4.5L12 8 6.5 21H2ZM12 14l2.5 6h-5Z" {...props} ink="currentColor" />
  );
}

/** The mark is white unless the caller passes a `fill`. */
export function SvgApple(props: SvgProps) {
  const fruit = 'M12 8c4-3 9-1 9 5 0 5-4 10-9 8.5C7 23 3 18 3 13c0-6 5-8 9-5ZM12 6c0-3 2-4.5 5-4.5 0 3-2 4.5-5 4.5Z';
  return <Mark box={[24, 24]} outline={fruit} {...WHITE_ICON} {...props} />;
}

export function SvgDeepseek(props: SvgProps) {
  const fish = 'M1 12c4-8 12-8 16-2l6-4v12l-6-4c-4 6-12 6-16-2ZM6 11a1.3 1.3 0 1 0 2.6 0A1.3 1.3 0 1 0 6 11Z';
  return <InkMark box={[512, 510]} outline={fish} {...props} />;
}

export function SvgGemini(props: SvgProps) {
  const twins = 'M3 3h18v3.5h-3.5v11H21V21H3v-3.5h3.5v-11H3ZM10 6.5v11h4v-11Z';
  return <Mark box={[16, 16]} outline={twins} {...props} ink={artworkColors.vendorInk} />;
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
  return <InkMark box={[800, 800]} outline="M2 20V4h4.5l5.5 8 5.5-8H22v16h-4v-9.5L12 19l-6-8.5V20Z" {...props} />;
}

/** The mark is white unless the caller passes a `fill`. */
export function SvgMicrosoft(props: SvgProps) {
  const squares = 'M3 3h8v8H3ZM13 3h8v8h-8ZM3 13h8v8H3ZM13 13h8v8h-8Z';
  return <Mark box={[24, 24]} outline={squares} {...WHITE_ICON} {...props} />;
}

const GUSTS = [
  { x: 8, width: 10 },
  { x: 4, width: 18 },
  { x: 2, width: 14 },
  { x: 6, width: 16 },
  { x: 2, width: 16 },
  { x: 6, width: 9 },
];

export function SvgMistral(props: SvgProps) {
  return (
    <Drawing viewBox="0 0 512 512" {...FILL_CONTAINER} {...props}>
      <G transform={`scale(${512 / GRID})`}>
        {GUSTS.map((gust, row) => (
          <Rect key={row} {...gust} y={2 + row * 3.5} height={2.5} rx={1.25} fill={artworkColors.vendorGreys[row]} />
        ))}
      </G>
    </Drawing>
  );
}

export function SvgOpenai(props: SvgProps) {
  const ring = 'M12 1l9.5 5.5v11L12 23l-9.5-5.5v-11ZM7 12a5 5 0 1 0 10 0 5 5 0 1 0-10 0Z';
  return <InkMark box={[800, 800]} outline={ring} {...props} />;
}

export function SvgPerplexity(props: SvgProps) {
  const compass = 'M2 12a10 10 0 1 0 20 0 10 10 0 1 0-20 0M17 7l-3 7-7 3 3-7ZM10 10l4 4';
  return (
    <Drawing viewBox="0 0 24 24" {...FILL_CONTAINER} {...props}>
      <Path d={compass} fill="none" stroke={artworkColors.vendorInk} strokeWidth={1} strokeLinejoin="round" />
    </Drawing>
  );
}

export function SvgQwen(props: SvgProps) {
  const letter = 'M12 2a10 10 0 0 0 0 20h10v-4h-2A10 10 0 0 0 12 2ZM6.5 12a5.5 5.5 0 1 0 11 0 5.5 5.5 0 1 0-11 0Z';
  return <InkMark box={[12, 12]} outline={letter} {...props} />;
}
