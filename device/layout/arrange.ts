import { act, screen } from '@testing-library/react-native';
import type { TestInstance } from 'test-renderer';
import { host, phone } from '../support/host';
import { animatedStyle, readTree } from './readTree';
import { followAnchor, scrolledTo, scrollEvent } from './scrolling';
import type { NativeView } from './tree';

const MAX_PASSES = 8;
export const FRAME_MS = 16;

let views = new Map<TestInstance, NativeView>();
let basis = '';

/** All that a layout depends on. `phone.commits` misses animations and scrolling, which go on without React. */
const describeBasis = () =>
  JSON.stringify([
    phone.commits,
    phone.keyboard,
    ...Array.from(views.keys()).flatMap((view) => [animatedStyle(view) ?? [], scrolledTo.get(view) ?? []]),
  ]);

/** The app and each `Modal` over it, from the lowest to the topmost. */
export let layers: NativeView[] = [];

/** Lays the mounted tree out as it is now, unless it still is as it was, and returns the place of each view. */
export function layOut(): Map<TestInstance, NativeView> {
  // Views also ask for their place during the first render, and a scroll may outlast the journey.
  if (screen.isDetached) return new Map();
  if (basis === describeBasis()) return views;
  const mounted = readTree(screen.container);
  views = mounted.views;
  layers = host.layOut(mounted.tree, phone);
  basis = describeBasis();
  return views;
}

/** The places of the views in the last frame that the phone has drawn. */
export let drawn = views;

/** Draws what the app has rendered. Only now does a scroll view follow its content. */
export function draw(): Map<TestInstance, NativeView> {
  drawn = layOut();
  let hasMoved = false;
  for (const [view, { offset }] of drawn) {
    // A phone forgets how far beyond the content it was asked to go.
    if (offset && scrolledTo.has(view)) scrolledTo.set(view, offset);
    hasMoved = followAnchor(view, drawn) || hasMoved;
  }
  if (hasMoved) return draw();
  basis = describeBasis();
  return drawn;
}

const told = new WeakMap<TestInstance, Record<string, string>>();

/** Tells a view something that it hasn't been told yet. Returns whether there was news. */
function tell(view: TestInstance, what: string, value: unknown, send: () => void): boolean {
  const known = told.get(view);
  const text = JSON.stringify(value);
  if (known?.[what] === text) return false;
  told.set(view, { ...known, [what]: text });
  send();
  return true;
}

/** Calls the handlers of a view that a phone calls for a new place. */
function report(view: TestInstance, laidOut: NativeView): boolean {
  const { onLayout, onContentSizeChange, onScroll } = view.props;
  const { type, frame, content, offset } = laidOut;
  const isScrolled = offset && (offset.x !== 0 || offset.y !== 0 || told.get(view)?.scroll);
  const news = [
    onLayout && tell(view, 'layout', frame, () => onLayout({ persist() {}, nativeEvent: { layout: frame } })),
    content &&
      onContentSizeChange &&
      tell(view, 'content', content, () =>
        type === 'TextInput'
          ? onContentSizeChange({ nativeEvent: { contentSize: content } })
          : onContentSizeChange(content.width, content.height),
      ),
    isScrolled &&
      onScroll &&
      // The event reaches the app a frame late, when the phone may have scrolled on.
      tell(view, 'scroll', offset, () => setTimeout(() => onScroll(scrollEvent(laidOut)), FRAME_MS)),
  ];
  return news.includes(true);
}

let reported = views;

export function layOutAndReport(): boolean {
  const places = draw();
  if (places === reported) return false;
  reported = places;
  let hasNews = false;
  for (const [view, laidOut] of places) hasNews = report(view, laidOut) || hasNews;
  return hasNews;
}

/** Lays out and reports until the app has nothing left to change. */
export async function arrange(): Promise<void> {
  for (let pass = 0, hasNews = true; hasNews && pass < MAX_PASSES; pass++) {
    await act(() => void (hasNews = layOutAndReport()));
  }
}

/** Where everything stands, which tells whether something still moves. */
export const describePlaces = (): string =>
  JSON.stringify([
    phone.keyboard,
    ...Array.from(views.values(), ({ frame, page, style }) => [frame, page, style.opacity]),
  ]);
