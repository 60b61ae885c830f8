import { useSyncExternalStore } from 'react';
import { Dimensions } from 'react-native';
import { isExtraWideLayout, isWideLayout, resolveLayoutMode, type LayoutMode } from './layoutRules';

function subscribe(onChange: () => void): () => void {
  const subscription = Dimensions.addEventListener('change', onChange);
  return () => subscription.remove();
}

const currentMode = () => resolveLayoutMode(Dimensions.get('window').width);

/** Re-renders its caller when the window crosses a threshold, not for each point of a resize. */
export function useLayoutMode(): LayoutMode {
  return useSyncExternalStore(subscribe, currentMode);
}

export function useIsWideLayout(): boolean {
  return isWideLayout(useLayoutMode());
}

/** @public */
export function useIsExtraWideLayout(): boolean {
  return isExtraWideLayout(useLayoutMode());
}
