import type { TestInstance } from 'test-renderer';
import type { NativeView, Point } from './tree';

/** How far the app, or a finger, has moved each scroll view. */
export const scrolledTo = new WeakMap<TestInstance, Point>();

const anchors = new WeakMap<TestInstance, { row: TestInstance; y: number }>();

/** With `maintainVisibleContentPosition` a scroll view moves along with its first visible row. Tells whether it did. */
export function followAnchor(view: TestInstance, views: Map<TestInstance, NativeView>): boolean {
  const { offset } = views.get(view)!;
  const content = view.children.at(-1);
  if (!offset || !view.props.maintainVisibleContentPosition || typeof content !== 'object') return false;
  const rows = content.children.flatMap((row) => {
    const frame = typeof row === 'object' && views.get(row)?.frame;
    return frame ? [{ row, frame }] : [];
  });
  const known = anchors.get(view);
  const moved = (rows.find(({ row }) => row === known?.row)?.frame.y ?? known?.y ?? 0) - (known?.y ?? 0);
  const y = offset.y + moved;
  if (moved !== 0) scrolledTo.set(view, { x: offset.x, y });
  const first = rows.find(({ frame }) => frame.y + frame.height > y);
  if (first) anchors.set(view, { row: first.row, y: first.frame.y });
  return moved !== 0;
}

export const scrollEvent = ({ frame, content, offset }: NativeView) => ({
  persist() {},
  nativeEvent: {
    contentOffset: offset,
    contentSize: content,
    layoutMeasurement: { width: frame.width, height: frame.height },
    contentInset: { top: 0, right: 0, bottom: 0, left: 0 },
    zoomScale: 1,
  },
});
