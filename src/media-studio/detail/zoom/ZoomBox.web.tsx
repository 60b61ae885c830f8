import { useEffect, useRef, useState, type KeyboardEvent, type MouseEvent, type PointerEvent } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import type { ZoomContent } from './ZoomBox';
import { NOT_ZOOMED, panBy, zoomBy, type Point, type Size, type Zoom } from './zoomRules';

const DOUBLE_CLICK_SCALE = 2.5;
const KEY_FACTOR = 1.5;
const KEY_STEP = 40;
const WHEEL_PIXELS_PER_DOUBLING = 100;

const KEYS: Record<string, (zoom: Zoom, box: Size) => Zoom> = {
  '+': (zoom, box) => zoomBy(zoom, KEY_FACTOR, box),
  '=': (zoom, box) => zoomBy(zoom, KEY_FACTOR, box),
  '-': (zoom, box) => zoomBy(zoom, 1 / KEY_FACTOR, box),
  '0': () => NOT_ZOOMED,
  ArrowLeft: (zoom, box) => panBy(zoom, { x: KEY_STEP, y: 0 }, box),
  ArrowRight: (zoom, box) => panBy(zoom, { x: -KEY_STEP, y: 0 }, box),
  ArrowUp: (zoom, box) => panBy(zoom, { x: 0, y: KEY_STEP }, box),
  ArrowDown: (zoom, box) => panBy(zoom, { x: 0, y: -KEY_STEP }, box),
};

function locate(element: Element, { clientX, clientY }: { clientX: number; clientY: number }) {
  const box = element.getBoundingClientRect();
  return { box, point: { x: clientX - box.left, y: clientY - box.top } };
}

const distance = (a: Point, b: Point) => Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));

/** Zooms by pinch, double click and keys. The gesture library would add a megabyte to the web app. */
export function ZoomBox({ children }: { children: ZoomContent }) {
  const { t } = useTranslation();
  const [zoom, setZoom] = useState(NOT_ZOOMED);
  const frame = useRef<HTMLDivElement>(null);
  const pointers = useRef(new Map<number, Point>());
  const isZoomed = zoom.scale > 1;

  // A pinch on a trackpad arrives as a wheel event with Ctrl. React's own wheel listener can't stop the page's zoom.
  useEffect(() => {
    const element = frame.current;
    if (!element) return undefined;
    const onWheel = (event: WheelEvent) => {
      if (!event.ctrlKey) return;
      event.preventDefault();
      const { box, point } = locate(element, event);
      setZoom((held) => zoomBy(held, 2 ** (-event.deltaY / WHEEL_PIXELS_PER_DOUBLING), box, point));
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => element.removeEventListener('wheel', onWheel);
  }, []);

  function onPointerDown(event: PointerEvent) {
    event.currentTarget.setPointerCapture(event.pointerId);
    pointers.current.set(event.pointerId, locate(event.currentTarget, event).point);
  }

  function onPointerMove(event: PointerEvent) {
    const before = pointers.current.get(event.pointerId);
    if (!before) return;
    const { box, point } = locate(event.currentTarget, event);
    const other = Array.from(pointers.current.values()).find((held) => held !== before);
    pointers.current.set(event.pointerId, point);
    if (other) setZoom((held) => zoomBy(held, distance(point, other) / distance(before, other), box, other));
    else setZoom((held) => panBy(held, { x: point.x - before.x, y: point.y - before.y }, box));
  }

  function onDoubleClick(event: MouseEvent) {
    const { box, point } = locate(event.currentTarget, event);
    setZoom(isZoomed ? NOT_ZOOMED : zoomBy(zoom, DOUBLE_CLICK_SCALE, box, point));
  }

  function onKeyDown(event: KeyboardEvent) {
    const change = KEYS[event.key];
    const isForThePage = event.ctrlKey || event.metaKey || (!isZoomed && event.key.startsWith('Arrow'));
    if (!change || isForThePage) return;
    event.preventDefault();
    setZoom(change(zoom, event.currentTarget.getBoundingClientRect()));
  }

  return (
    <div
      ref={frame}
      role="group"
      aria-label={t('common.mediaStudio.detail.zoomHelp')}
      tabIndex={0}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onLostPointerCapture={({ pointerId }) => pointers.current.delete(pointerId)}
      onDoubleClick={onDoubleClick}
      onKeyDown={onKeyDown}
      style={{
        overflow: 'hidden',
        userSelect: 'none',
        // Safari knows only this name.
        WebkitUserSelect: 'none',
        borderRadius: 'inherit',
        outlineOffset: 0,
        cursor: isZoomed ? 'grab' : 'zoom-in',
        touchAction: isZoomed ? 'none' : 'pan-y',
      }}
    >
      <div style={{ transform: `translate(${zoom.x}px, ${zoom.y}px) scale(${zoom.scale})` }}>{children(true)}</div>
    </div>
  );
}
