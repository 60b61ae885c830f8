import type { SKRSContext2D } from '@napi-rs/canvas';
import { linesOf } from '../layout/layOut.ts';
import type { NativeView, Phone } from '../layout/tree.ts';

const UNDERLINE_GAP = 2;
/** How much of a line's free room is before it. */
const SHARE_BEFORE: Record<string, number> = { center: 0.5, right: 1 };

/** Draws a text, or what a text field shows. */
export function paintText(canvas: SKRSContext2D, view: NativeView, phone: Phone): void {
  const { type, props, style, frame, inset = { left: 0, top: 0, right: 0, bottom: 0 } } = view;
  const isField = type === 'TextInput';
  const width = frame.width - inset.left - inset.right;
  const lines = linesOf(view, width, phone);
  const spare =
    frame.height - inset.top - inset.bottom - lines.reduce((sum, line) => sum + line.ascent + line.descent, 0);
  // A field centres its one line, and shows the end of what is higher than itself.
  let y = inset.top + (isField ? Math.min(spare, props.multiline ? 0 : spare / 2) : 0);
  const placeholder = isField && !(props.value || props.defaultValue) && (props.placeholderTextColor ?? '#999999');
  for (const line of lines) {
    const free = width - line.width;
    const start = inset.left + free * (SHARE_BEFORE[style.textAlign ?? ''] ?? 0);
    for (const { text, run, x } of line.parts) {
      canvas.font = run.font;
      canvas.letterSpacing = `${run.letterSpacing}px`;
      const partWidth = canvas.measureText(text).width;
      if (run.style.backgroundColor) {
        canvas.fillStyle = String(run.style.backgroundColor);
        canvas.fillRect(start + x, y, partWidth, line.ascent + line.descent);
      }
      canvas.fillStyle = placeholder || String(run.style.color ?? '#000000');
      canvas.fillText(text, start + x, y + line.ascent);
      if (run.style.textDecorationLine?.includes('underline')) {
        canvas.fillRect(start + x, y + line.ascent + UNDERLINE_GAP, partWidth, 1);
      }
    }
    y += line.ascent + line.descent;
  }
}
