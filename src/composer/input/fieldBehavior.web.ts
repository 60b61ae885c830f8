import { useEffect, useEffectEvent, useLayoutEffect, type KeyboardEvent } from 'react';
import { isComposing } from '@/ui/keyboard/isComposing.web';
import type { FieldBehavior } from './fieldBehavior';

const asTextArea = (field: unknown) => (field instanceof HTMLTextAreaElement ? field : undefined);

/** The last key's `code`. Android's on-screen keyboards send none. */
let lastKeyCode = '';

/** Galaxy phones claim to have a mouse, too, but never as the first pointer. */
const isTypingOnScreen = () =>
  matchMedia('(pointer: coarse)').matches && !(lastKeyCode && matchMedia('(any-pointer: fine)').matches);

/** A text area never reports less than its own height, so it is collapsed to be measured. */
function fitToText(area: HTMLTextAreaElement): number {
  const { style, scrollTop } = area;
  const { minHeight } = style;
  // The margin holds its place meanwhile. Or the list above would be taller for that moment, and leave its end.
  Object.assign(style, { height: '0', minHeight: '0', marginBottom: `${area.offsetHeight}px` });
  // A scrollbar would wrap the text anew. Firefox shows none here, and would lose its undo history if one were hidden.
  if (area.clientWidth < area.offsetWidth) style.overflowY = 'hidden';
  const height = area.scrollHeight;
  Object.assign(style, { height: `${height}px`, minHeight, marginBottom: '', overflowY: '' });
  area.scrollTop = scrollTop;
  return height;
}

export function useFieldBehavior({ field, value, onContentHeight, onSubmit }: FieldBehavior) {
  const fit = useEffectEvent(() => {
    const area = asTextArea(field.current);
    if (!area) return;
    const height = fitToText(area);
    onContentHeight?.(height);
  });
  useLayoutEffect(() => {
    fit();
    const area = asTextArea(field.current);
    // The last lines of a text that was written elsewhere, as in the full-screen editor, would otherwise look lost.
    if (area && area !== document.activeElement) area.scrollTop = area.scrollHeight;
  }, [value, field]);

  // Another width wraps the text anew. Resizing an element inside its own observer's call is an error.
  useEffect(() => {
    const area = asTextArea(field.current);
    if (!area) return undefined;
    let frame = 0;
    let width = area.offsetWidth;
    const observer = new ResizeObserver(() => {
      if (area.offsetWidth === width) return;
      width = area.offsetWidth;
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => fit());
    });
    observer.observe(area);
    return () => {
      observer.disconnect();
      cancelAnimationFrame(frame);
    };
  }, [field]);

  return {
    rows: 1,
    onKeyPress(event: KeyboardEvent) {
      lastKeyCode = event.code;
      // An on-screen keyboard has no Shift+Enter, so there Enter must break the line.
      if (event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent) || isTypingOnScreen()) return;
      event.preventDefault();
      onSubmit();
    },
  };
}

export function focusAtEnd(field: unknown): void {
  const area = asTextArea(field);
  if (!area) return;
  // The editor is still sliding in; scrolling to it would push the page up.
  area.focus({ preventScroll: true });
  area.setSelectionRange(area.value.length, area.value.length);
  area.scrollTop = area.scrollHeight;
}

export function keepTyping(field: unknown): void {
  if (!isTypingOnScreen()) asTextArea(field)?.focus();
}

export const swipeAreaStyle = { touchAction: 'none', userSelect: 'none' };
