import type { ComponentRef } from 'react';
import type { View } from 'react-native';
import type { Span } from '@/core/conversations/list/dropTargets';

export type ViewElement = ComponentRef<typeof View>;

/** Synchronous, unlike `measureInWindow`: a quick drag may end before a callback would run. */
export function measureSpan(view: ViewElement | null): Span | undefined {
  const rect = view?.getBoundingClientRect();
  return rect && { y: rect.y, height: rect.height };
}
