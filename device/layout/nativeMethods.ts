import { ScrollView, Text, TextInput, View } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { phone } from '../support/host';
import { draw, drawn, FRAME_MS, layOut, layOutAndReport } from './arrange';
import { scrolledTo } from './scrolling';
import { type NativeView, type Point, within } from './tree';

// The methods of native views, which Jest's stand-ins leave empty.

const HOST_COMPONENT = 5;
/** The share of its way that an animated scroll has made by each of its frames. */
const ANIMATION = [0.3, 0.7, 0.95, 0.999, 1];

type Fiber = { tag: number; child: Fiber; sibling: Fiber | null; stateNode: unknown };
type Component = { _reactInternals: Fiber };

function hostOf(component: Component): Fiber {
  let fiber = component._reactInternals;
  while (fiber.tag !== HOST_COMPONENT) fiber = fiber.child;
  return fiber;
}

function find(component: Component): [TestInstance, NativeView] | undefined {
  const { stateNode } = hostOf(component);
  const views = layOut();
  const view = Array.from(views.keys()).find(({ unstable_fiber: fiber }) => fiber?.stateNode === stateNode);
  return view && [view, views.get(view)!];
}

type Report = (...numbers: number[]) => void;

const measuring = {
  measure(this: Component, done: Report) {
    const [, view] = find(this) ?? [];
    if (view) done(view.frame.x, view.frame.y, view.frame.width, view.frame.height, view.page.x, view.page.y);
  },
  measureInWindow(this: Component, done: Report) {
    const [, view] = find(this) ?? [];
    if (view) done(view.page.x, view.page.y, view.frame.width, view.frame.height);
  },
  measureLayout(this: Component, relativeTo: Component, done: Report) {
    const [, view] = find(this) ?? [];
    const [, base] = find(relativeTo) ?? [];
    if (view && base) done(view.page.x - base.page.x, view.page.y - base.page.y, view.frame.width, view.frame.height);
  },
};

/**
 * Scrolls a view at the app's command. An iPhone first draws what was rendered with the command, and can scroll to it.
 * An Android phone scrolls in its next frame, but only within the content of the frame before.
 */
function scroll(
  component: Component,
  { x = 0, y = 0, animated = true }: Partial<Point> & { animated?: boolean },
): void {
  const [view] = find(component) ?? [];
  if (!view) return;
  const isIphone = phone.os === 'ios';
  const steps = animated ? [...ANIMATION] : [1];
  const begin = () => {
    const { offset: start, range } = (isIphone ? draw() : drawn).get(view) ?? {};
    if (start && range) move(start, within(range, { x, y }));
  };
  const move = (start: Point, goal: Point) => {
    const share = steps.shift();
    if (share === undefined) return;
    scrolledTo.set(view, { x: start.x + (goal.x - start.x) * share, y: start.y + (goal.y - start.y) * share });
    setTimeout(() => {
      layOutAndReport();
      move(start, goal);
    }, FRAME_MS);
  };
  setTimeout(begin, isIphone ? 0 : FRAME_MS);
}

for (const { prototype } of [View, Text, TextInput, ScrollView]) Object.assign(prototype, measuring);
Object.assign(TextInput.prototype, { setSelection() {} });
Object.assign(ScrollView.prototype, {
  /** The content comes after the pull to refresh, if there is one. */
  getInnerViewRef(this: Component) {
    let content = hostOf(this).child;
    while (content.sibling) content = content.sibling;
    return content.stateNode;
  },
  scrollTo(this: Component, to: Partial<Point> = {}) {
    scroll(this, to);
  },
  scrollToEnd(this: Component, options: { animated?: boolean } = {}) {
    scroll(this, { y: Infinity, ...options });
  },
});
