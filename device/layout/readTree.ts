import { StyleSheet } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { scrolledTo } from './scrolling';
import type { NativeView } from './tree';

type AnimatedStyle = {
  initial: { updater: () => Record<string, { onFrame?: unknown } | undefined> };
  styleUpdaterContainer: { current?: (force: boolean) => void };
};
type Fiber = { return: Fiber | null; stateNode?: { _animatedStyles?: AnimatedStyle[] } | null };

const STEPS_TO_ANIMATED_VIEW = 6;

/**
 * What an animation makes of a view at this moment. Reanimated's Jest mode misses what changed before a view was
 * mounted, so its styles are asked anew.
 */
export function animatedStyle(view: TestInstance): NativeView['style'] | undefined {
  const { jestAnimatedStyle } = view.props;
  if (!jestAnimatedStyle) return undefined;
  let fiber = view.unstable_fiber as Fiber | null;
  for (let step = 0; fiber && !fiber.stateNode?._animatedStyles && step < STEPS_TO_ANIMATED_VIEW; step++) {
    fiber = fiber.return;
  }
  for (const { initial, styleUpdaterContainer } of fiber?.stateNode?._animatedStyles ?? []) {
    // An update would start the style's animation over.
    const isAnimated = Object.values(initial.updater()).some((value) => value?.onFrame);
    if (!isAnimated) styleUpdaterContainer.current?.(true);
  }
  return jestAnimatedStyle.value;
}

/** The mounted tree as data that can leave Jest's sandbox, and which of its views is which. */
export function readTree(root: TestInstance): { tree: NativeView; views: Map<TestInstance, NativeView> } {
  const views = new Map<TestInstance, NativeView>();
  function read(view: TestInstance, scrollView?: NativeView): NativeView {
    const { type, props } = view;
    const containerStyle = scrollView &&
      type === 'View' && [
        { flexDirection: scrollView.props.horizontal ? 'row' : 'column' },
        scrollView.props.contentContainerStyle,
      ];
    const node: NativeView = {
      type,
      props,
      style: StyleSheet.flatten([containerStyle, props.style, animatedStyle(view)]),
      children: [],
      frame: { x: 0, y: 0, width: 0, height: 0 },
      page: { x: 0, y: 0 },
    };
    views.set(view, node);
    // A phone lays out nothing in a screen that another one replaced.
    if (node.style.display === 'none' || props.activityState === 0) return node;
    const isScrollView = type === 'RCTScrollView';
    if (isScrollView) node.asked = scrolledTo.get(view) ?? props.contentOffset;
    node.children = view.children.map((child) =>
      typeof child === 'string' ? child : read(child, isScrollView ? node : undefined),
    );
    return node;
  }
  return { tree: read(root), views };
}
