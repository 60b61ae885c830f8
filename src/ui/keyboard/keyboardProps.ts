import type { ViewProps } from 'react-native';

// Props to spread on a view, for the keys that a browser's users expect. A device moves the focus by itself.

/** For the container of radios, checkboxes or menu items: arrows, Home and End move the focus among them. */
export const choiceKeyProps: ViewProps = {};

/** For a view with a context menu: a right click, the menu key or Shift+F10 calls `open`. A click says where. */
export function contextMenuProps(_open: (clickX?: number) => void): ViewProps {
  return {};
}

/** For a slider: the arrows call `step` with 1 or -1, Home and End with an infinite number of steps. */
export function sliderKeyProps(_step: (steps: number) => void): ViewProps {
  return {};
}

/** For a view whose buttons leave the focus in a text field. A tap on a device never moves it. */
export const keepFocusProps = {};

/**
 * For the view around a message's field and its buttons: after a mouse's press on one of them, typing goes on where the
 * caret was.
 */
export const keepTypingProps: ViewProps = {};
