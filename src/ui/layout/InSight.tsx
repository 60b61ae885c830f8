import { createContext, useLayoutEffect, useState, type ReactNode } from 'react';
import { createStore } from 'zustand';

/**
 * False in a screen that stays open behind another one, and in the closed sidebar. Nobody reads an error there, and a
 * browser's list can't scroll.
 */
export const InSightContext = createContext(true);

/** The same for whoever only acts on it. Leaving a screen then doesn't render them. */
export const InSightStoreContext = createContext(createStore(() => true));

export function InSight({ value, children }: { value: boolean; children: ReactNode }) {
  const [store] = useState(() => createStore(() => value));
  useLayoutEffect(() => store.setState(value), [store, value]);
  return (
    <InSightContext value={value}>
      <InSightStoreContext value={store}>{children}</InSightStoreContext>
    </InSightContext>
  );
}
