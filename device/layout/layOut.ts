import Yoga, { Direction, Edge, Errata, MeasureMode, type Node } from 'yoga-layout';
import { breakLines, type Line } from './breakLines.ts';
import { endAboveKeyboard, roomBelowContent } from './keyboard.ts';
import { nativeStyle, ownSize } from './nativeViews.ts';
import { runsOf } from './runs.ts';
import { isView, type NativeView, type Phone, type Point, type Size, viewsIn, within } from './tree.ts';
import { applyStyle } from './yogaStyle.ts';

// React Native lays out with the same engine and the same settings.
const config = Yoga.Config.create();
config.setErrata(Errata.All);

const isText = ({ type }: NativeView) => type === 'Text' || type === 'TextInput';

/** What a text field shows: what was typed, or its placeholder. */
function shownText(field: NativeView): NativeView {
  const { value, defaultValue, placeholder, secureTextEntry } = field.props;
  const typed: string = value ?? defaultValue ?? '';
  return { ...field, children: [(secureTextEntry ? '•'.repeat(typed.length) : typed) || placeholder || ' '] };
}

export function linesOf(view: NativeView, width: number, phone: Phone): Line[] {
  const { type, props } = view;
  if (type === 'Text') return breakLines(runsOf(view, phone), width, props.numberOfLines || Infinity);
  return breakLines(runsOf(shownText(view), phone), width, props.multiline ? Infinity : 1);
}

const sizeOf = (lines: readonly Line[]): Size => ({
  width: Math.max(0, ...lines.map((line) => line.width)),
  height: lines.reduce((sum, { ascent, descent }) => sum + ascent + descent, 0),
});

/** A `Modal` is a window of its own, and a drawing is one view to the engine. */
const childrenOf = ({ type, children }: NativeView) =>
  type.startsWith('RNSVG') ? [] : children.filter(isView).filter((child) => child.type !== 'Modal');

function buildNode(view: NativeView, phone: Phone): Node {
  const node = Yoga.Node.create(config);
  applyStyle(node, nativeStyle(view, phone));
  const size = ownSize(view, phone);
  if (size) node.setMeasureFunc(() => size);
  else if (isText(view)) {
    node.setMeasureFunc((width, mode) => {
      const own = sizeOf(linesOf(view, mode === MeasureMode.Undefined ? Infinity : width, phone));
      return {
        width: mode === MeasureMode.Exactly ? width : Math.min(own.width, width || Infinity),
        height: own.height,
      };
    });
  } else childrenOf(view).forEach((child, index) => node.insertChild(buildNode(child, phone), index));
  return node;
}

function readPlaces(view: NativeView, node: Node, parent: Point, phone: Phone): void {
  const { left, top, width, height } = node.getComputedLayout();
  const moves = Array.isArray(view.style.transform) ? view.style.transform : [];
  const moved = (axis: 'translateX' | 'translateY') =>
    moves.reduce((sum, step) => sum + (Number((step as Record<string, unknown>)[axis]) || 0), 0);
  view.frame = { x: left, y: top, width, height };
  view.page = { x: parent.x + left + moved('translateX'), y: parent.y + top + moved('translateY') };

  if (isText(view)) {
    const inset = (edge: Edge) => node.getComputedPadding(edge) + node.getComputedBorder(edge);
    const [left, right] = [inset(Edge.Left), inset(Edge.Right)];
    view.inset = { left, right, top: inset(Edge.Top), bottom: inset(Edge.Bottom) };
    if (view.type === 'TextInput') view.content = sizeOf(linesOf(view, width - left - right, phone));
    return;
  }

  const children = childrenOf(view);
  const inner = { ...view.page };
  if (view.type === 'RCTScrollView') {
    const content = node.getChild(children.length - 1).getComputedLayout();
    view.content = { width: content.width, height: content.height };
    view.range = {
      x: Math.max(0, content.width - width),
      y: Math.max(0, content.height + roomBelowContent(view, phone) - height),
    };
    view.offset = within(view.range, view.asked ?? { x: 0, y: 0 });
    inner.x -= view.offset.x;
    inner.y -= view.offset.y;
  }
  children.forEach((child, index) => readPlaces(child, node.getChild(index), inner, phone));
}

function layOutLayer(layer: NativeView, phone: Phone): void {
  const node = buildNode(layer, phone);
  node.setWidth(phone.width);
  node.setHeight(phone.height);
  node.calculateLayout(phone.width, phone.height, Direction.LTR);
  readPlaces(layer, node, { x: 0, y: 0 }, phone);
  node.freeRecursive();
}

/**
 * Gives every view under `root` its place, as a phone does. It returns the layers of the screen from the lowest to the
 * topmost: the app itself and each open `Modal`.
 */
export function layOut(root: NativeView, phone: Phone): NativeView[] {
  config.setPointScaleFactor(phone.scale);
  const layers = [root, ...Array.from(viewsIn(root)).filter(({ type }) => type === 'Modal')];
  for (const layer of layers) {
    layOutLayer(layer, phone);
    if (endAboveKeyboard(layer, phone)) layOutLayer(layer, phone);
  }
  return layers;
}
