import { type NativeView, type Phone, viewsIn } from './tree.ts';

const coveredHeight = ({ page, frame }: NativeView, phone: Phone) =>
  page.y + frame.height - (phone.height - phone.keyboard);

/** A `KeyboardAvoidingView` ends above the keyboard. Returns whether one has to be laid out again for that. */
export function endAboveKeyboard(layer: NativeView, phone: Phone): boolean {
  if (phone.keyboard === 0) return false;
  const covered = Array.from(viewsIn(layer)).filter(
    (view) => view.props.behavior === 'padding' && coveredHeight(view, phone) > 0,
  );
  for (const view of covered) view.style = { ...view.style, paddingBottom: coveredHeight(view, phone) };
  return covered.length > 0;
}

/** A `KeyboardAwareScrollView` can be scrolled until its end is above the keyboard. */
export const roomBelowContent = (view: NativeView, phone: Phone): number =>
  phone.keyboard > 0 && view.props.bottomOffset !== undefined ? Math.max(0, coveredHeight(view, phone)) : 0;
