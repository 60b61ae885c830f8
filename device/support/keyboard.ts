import { act, fireEvent } from '@testing-library/react-native';
import { DeviceEventEmitter, Keyboard, Platform } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { layOut } from '../layout/arrange';
import { scrolledTo } from '../layout/scrolling';
import { phone } from './host';
import { settle } from './phone';

const MOMENTS = Platform.OS === 'ios' ? ['Will', 'Did'] : ['Did'];

function moveKeyboard(height: number): void {
  phone.keyboard = height;
  const frame = { screenX: 0, screenY: phone.height - height, width: phone.width, height };
  const event = { duration: 250, easing: 'keyboard', startCoordinates: frame, endCoordinates: frame };
  for (const moment of MOMENTS) DeviceEventEmitter.emit(`keyboard${moment}${height ? 'Show' : 'Hide'}`, event);
}

Keyboard.dismiss = () => {
  if (phone.keyboard > 0) moveKeyboard(0);
};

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
