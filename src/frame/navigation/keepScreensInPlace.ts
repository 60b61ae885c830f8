/*
 * A browser forgets how far things were scrolled when they are moved within the page, and React moves a screen that
 * changes its place in the stack, such as the chat when it comes back to the front. Only the front screen is visible,
 * so here the page holds them in the order in which they were first opened.
 */
import { cloneElement, isValidElement, type ReactElement, type ReactNode } from 'react';

type StackState = { index: number; routes: { key: string }[] };

const openedKeys = new Set<string>();

function inOrderOfOpening(state: StackState): StackState {
  const { routes, index } = state;
  for (const { key } of routes) openedKeys.add(key);
  const ordered = [...openedKeys].flatMap((key) => routes.filter((route) => route.key === key));
  return { ...state, routes: ordered, index: ordered.findIndex((route) => route === routes[index]) };
}

/** For the `layout` of a stack, which gets the element that draws the screens. */
export function keepScreensInPlace({ children }: { children: ReactNode }): ReactElement {
  if (!isValidElement<{ state: StackState }>(children)) throw new TypeError('The stack has no element to draw');
  return cloneElement(children, { state: inOrderOfOpening(children.props.state) });
}
