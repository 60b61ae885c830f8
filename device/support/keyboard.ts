import { act, fireEvent } from '@testing-library/react-native';
import { DeviceEventEmitter, Keyboard, Platform, TextInput } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { FRAME_MS, layOut, layOutAndReport } from '../layout/arrange';
import { scrolledTo } from '../layout/scrolling';
import { phone } from './host';
import { settle } from './phone';

const FRAMES = 12;

function moveKeyboard(height: number): void {
  const from = phone.keyboard;
  const end = { screenX: 0, screenY: phone.height - height, width: phone.width, height };
  const event = { duration: 250, easing: 'keyboard', startCoordinates: end, endCoordinates: end };
  const tell = (moment: string) => DeviceEventEmitter.emit(`keyboard${moment}${height ? 'Show' : 'Hide'}`, event);
  if (Platform.OS === 'ios') tell('Will');
  for (let frame = 1; frame <= FRAMES; frame++) {
    setTimeout(() => {
      phone.keyboard = from + ((height - from) * frame) / FRAMES;
      layOutAndReport();
      if (frame === FRAMES) tell('Did');
    }, frame * FRAME_MS);
  }
}

let focused: TestInstance | undefined;

Object.assign(TextInput.State, {
  currentlyFocusedInput: () => (focused?.unstable_fiber as { return: { stateNode: unknown } })?.return.stateNode,
});

Keyboard.dismiss = () => {
  focused = undefined;
  if (phone.keyboard > 0) moveKeyboard(0);
};

/** How much of a view's height is above the keyboard and within each view that clips it. */
export function heightInSight(view: TestInstance): number {
  const views = layOut();
  const { page, frame } = views.get(view)!;
  let [top, bottom] = [Math.max(0, page.y), Math.min(phone.height - phone.keyboard, page.y + frame.height)];
  for (let { parent } = view; parent && parent.type !== 'Modal'; parent = parent.parent) {
    const outer = views.get(parent);
    if (!outer || !(outer.offset || outer.style.overflow === 'hidden')) continue;
    top = Math.max(top, outer.page.y);
    bottom = Math.min(bottom, outer.page.y + outer.frame.height);
  }
  return Math.max(0, bottom - top);
}

/** A `KeyboardAwareScrollView` moves the field with the cursor above the keyboard. */
function scrollIntoSight(field: TestInstance): void {
  const views = layOut();
  let scroller = field.parent;
  while (scroller && scroller.props.bottomOffset === undefined) scroller = scroller.parent;
  const [inner, outer] = [views.get(field), scroller && views.get(scroller)];
  if (!scroller || !inner || !outer?.offset) return;
  const below = inner.page.y + inner.frame.height + scroller.props.bottomOffset - (phone.height - phone.keyboard);
  if (below > 0) scrolledTo.set(scroller, { x: 0, y: outer.offset.y + below });
}

/** Puts the cursor into a field, which raises the keyboard. */
export async function focus(field: TestInstance): Promise<void> {
  focused = field;
  await fireEvent(field, 'focus', { nativeEvent: { target: 1 } });
  await act(() => moveKeyboard(phone.keyboardHeight));
  await settle();
  scrollIntoSight(field);
  await settle();
}

export async function hideKeyboard(): Promise<void> {
  await act(() => Keyboard.dismiss());
  await settle();
}
