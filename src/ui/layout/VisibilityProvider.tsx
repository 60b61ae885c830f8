import { createContext, useLayoutEffect, useState, type ReactNode } from 'react';
import { createStore } from 'zustand';

/**
 * False in a screen that stays open behind another one, and in the closed sidebar. Nobody reads an error there, and a
 * browser's list can't scroll.
 */
export const IsVisibleContext = createContext(true);

/** The same as a store, for components that read it only when they act, and needn't render when it changes. */
export const IsVisibleStoreContext = createContext(createStore(() => true));

export function VisibilityProvider({ value, children }: { value: boolean; children: ReactNode }) {
  const [store] = useState(() => createStore(() => value));
  useLayoutEffect(() => store.setState(value), [store, value]);
  return (
    <IsVisibleContext value={value}>
      <IsVisibleStoreContext value={store}>{children}</IsVisibleStoreContext>
    </IsVisibleContext>
  );
}
