import type { TextStyle } from 'react-native';
import type { TestInstance } from 'test-renderer';

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };

export type Edges = { top: number; right: number; bottom: number; left: number };

/** One of `device/support/phones.mjs`. */
export type Phone = Size & {
  /** The end of its pictures' file names, such as "ios-phone-light-en". */
  name?: string;
  os: 'ios' | 'android';
  /** Pixels to a point. */
  scale: number;
  /** The user's text size. */
  fontScale: number;
  insets: Edges;
  language: string;
  colorScheme: 'light' | 'dark';
  keyboardHeight: number;
  /** How much of the keyboard is on screen: its height, or 0. */
  keyboard: number;
  /** How often React has changed the tree. */
  commits: number;
};

/** A mounted view with what `layOut` finds out about it. */
export type NativeView = {
  type: string;
  props: TestInstance['props'];
  style: TextStyle;
  children: (NativeView | string)[];
  /** Its place inside its parent. */
  frame: Point & Size;
  /** Its corner in the window, scrolled and moved. */
  page: Point;
  /** Of a text or a text field: its padding and border. */
  inset?: Edges;
  /** Of a scroll view or a text field: the size of what it holds. */
  content?: Size;
  /** Of a scroll view: how far it was told to scroll, which may be more than its content allows. */
  asked?: Point;
  /** Of a scroll view: how far it is scrolled. */
  offset?: Point;
  /** Of a scroll view: how far its content can be scrolled. */
  range?: Point;
};

export const isView = (child: NativeView | string): child is NativeView => typeof child !== 'string';

export const within = (range: Point, { x, y }: Point): Point => ({
  x: Math.max(0, Math.min(x, range.x)),
  y: Math.max(0, Math.min(y, range.y)),
});

/** The view and everything in it. */
export function* viewsIn(view: NativeView): Generator<NativeView> {
  yield view;
  for (const child of view.children) if (isView(child)) yield* viewsIn(child);
}
