import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { stackHeaderHeight } from '../layout/nativeViews.ts';
import { isView, type NativeView, type Phone, type Size } from '../layout/tree.ts';
import { imageOf, loadImages } from './images.ts';
import { paintKeyboard, paintStackHeader, paintStatusBar } from './paintSystem.ts';
import { paintText } from './paintTexts.ts';

const SHARPNESS = 2;
const SIDES = ['Top', 'Right', 'Bottom', 'Left'] as const;
const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'] as const;

/** Colours are texts here, and sizes numbers. */
type Style = Record<string, string | number | undefined>;

function cornersOf(style: Style, { width, height }: Size): number[] {
  const most = Math.min(width, height) / 2;
  return CORNERS.map((corner) => Math.min(most, Number(style[`border${corner}Radius`] ?? style.borderRadius ?? 0)));
}

function paintShadow(canvas: SKRSContext2D, boxShadow: Style[string]): void {
  const [, x, y, blur, color] = /^(-?\d+)(?:px)? (-?\d+)px (\d+)px (.+)$/.exec(String(boxShadow ?? '')) ?? [];
  if (!color) return;
  Object.assign(canvas, {
    shadowColor: color,
    shadowBlur: Number(blur) * SHARPNESS,
    shadowOffsetX: Number(x) * SHARPNESS,
    shadowOffsetY: Number(y) * SHARPNESS,
  });
}

/** The lines around a view, as the room between its outline and a smaller one. */
function paintBorder(canvas: SKRSContext2D, style: Style, { width, height }: Size, corners: number[]): void {
  const ofSide = (what: string) =>
    SIDES.map((side) => {
      const start = { Left: 'Start', Right: 'End' }[side as string];
      return style[`border${side}${what}`] ?? style[`border${start}${what}`] ?? style[`border${what}`];
    });
  const [top = 0, right = 0, bottom = 0, left = 0] = ofSide('Width').map((value) => Number(value ?? 0));
  const widest = Math.max(top, right, bottom, left);
  if (widest === 0) return;
  const inner = corners.map((radius) => Math.max(0, radius - widest));
  canvas.beginPath();
  canvas.roundRect(0, 0, width, height, corners);
  canvas.roundRect(left, top, Math.max(0, width - left - right), Math.max(0, height - top - bottom), inner);
  canvas.fillStyle = String(ofSide('Color').find(Boolean) ?? '#000000');
  canvas.fill('evenodd');
}

function paintImage(canvas: SKRSContext2D, view: NativeView): void {
  const { width, height } = view.frame;
  const image = imageOf(view);
  if (!image) {
    canvas.fillStyle = view.type === 'VideoView' ? '#222222' : 'rgba(128,128,160,0.35)';
    canvas.fillRect(0, 0, width, height);
    return;
  }
  const scales = [width / image.width, height / image.height];
  const scale = view.props.contentFit === 'contain' ? Math.min(...scales) : Math.max(...scales);
  const size = [image.width * scale, image.height * scale] as const;
  canvas.drawImage(image, (width - size[0]) / 2, (height - size[1]) / 2, ...size);
}

function paintSwitch(canvas: SKRSContext2D, { props, frame: { width, height } }: NativeView): void {
  const radius = height / 2;
  // Android's has its own name for the value.
  const isOn = props.value ?? props.on;
  canvas.fillStyle = isOn ? (props.onTintColor ?? props.trackColorForTrue ?? '#34c759') : '#d1d5db';
  canvas.beginPath();
  canvas.roundRect(0, 0, width, height, radius);
  canvas.fill();
  canvas.fillStyle = '#ffffff';
  canvas.beginPath();
  canvas.arc(isOn ? width - radius : radius, radius, radius - 2, 0, 2 * Math.PI);
  canvas.fill();
}

function paintSpinner(canvas: SKRSContext2D, { props, frame: { width } }: NativeView): void {
  canvas.strokeStyle = props.color ?? '#999999';
  canvas.lineWidth = 2;
  canvas.beginPath();
  canvas.arc(width / 2, width / 2, width / 2 - 2, 0, 1.5 * Math.PI);
  canvas.stroke();
}

function transform(canvas: SKRSContext2D, { style, frame }: NativeView): void {
  canvas.translate(frame.x, frame.y);
  const middle = [frame.width / 2, frame.height / 2] as const;
  for (const step of Array.isArray(style.transform) ? style.transform : []) {
    const { translateX = 0, translateY = 0, rotate = 0, scale = 1 } = step as Record<string, number | string>;
    canvas.translate(Number(translateX) + middle[0], Number(translateY) + middle[1]);
    canvas.rotate((Number.parseFloat(String(rotate)) * Math.PI) / 180);
    canvas.scale(Number(scale), Number(scale));
    canvas.translate(-middle[0], -middle[1]);
  }
}

function paintContent(canvas: SKRSContext2D, view: NativeView, phone: Phone): void {
  const { type, offset } = view;
  if (type === 'Text' || type === 'TextInput') return paintText(canvas, view, phone);
  if (type.endsWith('Switch')) return paintSwitch(canvas, view);
  if (type === 'ActivityIndicator') return paintSpinner(canvas, view);
  if (/^(RNSVGSvgView.*|ExpoImage|Image|VideoView)$/.test(type)) return paintImage(canvas, view);
  if (offset) canvas.translate(-offset.x, -offset.y);
  const children = view.children.filter(isView).filter((child) => child.type !== 'Modal');
  for (const child of children.sort((one, other) => (one.style.zIndex ?? 0) - (other.style.zIndex ?? 0))) {
    paintView(canvas, child, phone);
  }
  if (type === 'RNSScreen') paintStackHeader(canvas, view, stackHeaderHeight(view, phone), phone);
}

function paintView(canvas: SKRSContext2D, view: NativeView, phone: Phone): void {
  const { frame, type } = view;
  const style = view.style as unknown as Style;
  if (style.display === 'none' || style.opacity === 0) return;
  const corners = cornersOf(style, frame);
  const outline = () => {
    canvas.beginPath();
    canvas.roundRect(0, 0, frame.width, frame.height, corners);
  };
  canvas.save();
  transform(canvas, view);
  canvas.globalAlpha *= Number(style.opacity ?? 1);
  if (style.backgroundColor) {
    canvas.save();
    canvas.fillStyle = String(style.backgroundColor);
    paintShadow(canvas, style.boxShadow);
    outline();
    canvas.fill();
    canvas.restore();
  }
  canvas.save();
  if (style.overflow === 'hidden' || /ScrollView|TextInput|Image/.test(type)) {
    outline();
    canvas.clip();
  }
  paintContent(canvas, view, phone);
  canvas.restore();
  paintBorder(canvas, style, frame, corners);
  canvas.restore();
}

/** The layers of a screen, as `layOut` returns them, as a PNG. */
export async function paint(layers: NativeView[], phone: Phone): Promise<Buffer> {
  const picture = createCanvas(phone.width * SHARPNESS, phone.height * SHARPNESS);
  const canvas = picture.getContext('2d');
  canvas.scale(SHARPNESS, SHARPNESS);
  for (const layer of layers) {
    await loadImages(layer);
    paintView(canvas, layer, phone);
  }
  paintStatusBar(canvas, phone);
  paintKeyboard(canvas, phone);
  return picture.toBuffer('image/png');
}
