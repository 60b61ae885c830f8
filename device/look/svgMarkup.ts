import { isView, type NativeView } from '../layout/tree.ts';

const TAGS: Record<string, string> = {
  RNSVGGroup: 'g',
  RNSVGPath: 'path',
  RNSVGCircle: 'circle',
  RNSVGRect: 'rect',
  RNSVGDefs: 'defs',
  RNSVGLinearGradient: 'linearGradient',
};
const PLAIN = ['d', 'cx', 'cy', 'r', 'x', 'y', 'width', 'height', 'rx', 'x1', 'y1', 'x2', 'y2', 'opacity'];
const CAPS = ['butt', 'round', 'square'];
const JOINS = ['miter', 'round', 'bevel'];

type Brush = { type: 0; payload: number } | { type: 1; brushRef: string } | { type: 2 } | null;

/** A colour as the native side takes it, with the opacity in the highest byte. */
const rgba = (bits: number) =>
  `rgba(${(bits >>> 16) & 255},${(bits >>> 8) & 255},${bits & 255},${(bits >>> 24) / 255})`;

const paintOf = (brush: Brush) => {
  if (!brush) return 'none';
  if (brush.type === 2) return 'currentColor';
  return brush.type === 0 ? rgba(brush.payload) : `url(#${brush.brushRef})`;
};

const WRITTEN: Record<string, (value: never) => unknown> = {
  fill: paintOf,
  stroke: paintOf,
  strokeWidth: Number,
  strokeLinecap: (value) => CAPS[value],
  strokeLinejoin: (value) => JOINS[value],
  fillRule: (value) => (value === 0 ? 'evenodd' : 'nonzero'),
};

const write = (name: string, value: unknown) => (value === undefined ? '' : ` ${name}="${value as string | number}"`);

function element({ type, props, children }: NativeView): string {
  const tag = TAGS[type];
  if (!tag) return '';
  // Only what is in this list was given. The rest holds defaults, and is inherited.
  const given = (props.propList ?? []) as string[];
  const attributes = [
    ...PLAIN.map((name) => write(name, props[name] ?? undefined)),
    ...given.map((name) => {
      const kebab = name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
      return write(kebab, WRITTEN[name]?.(props[name] as never));
    }),
    write('id', props.name),
    props.matrix && write('transform', `matrix(${props.matrix.join()})`),
  ];
  const stops: string[] = [];
  for (let index = 0; index < (props.gradient?.length ?? 0); index += 2) {
    stops.push(`<stop offset="${props.gradient[index]}" stop-color="${rgba(props.gradient[index + 1])}"/>`);
  }
  return `<${tag}${attributes.join('')}>${stops.join('')}${children.filter(isView).map(element).join('')}</${tag}>`;
}

/** A drawing's native views as the markup that they came from. */
export function svgMarkup({ props, children, frame: { width, height } }: NativeView): string {
  const { minX = 0, minY = 0, vbWidth = width, vbHeight = height, color = 'black' } = props;
  const size = `width="${width}" height="${height}" viewBox="${minX} ${minY} ${vbWidth} ${vbHeight}" color="${color}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${children.filter(isView).map(element).join('')}</svg>`;
}
