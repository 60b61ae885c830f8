import { memo, useContext, type ReactNode } from 'react';
import { Platform } from 'react-native';
import { InSightContext } from './InSight';

type Props = { isHeld: boolean; children: ReactNode };

const Held = memo(
  ({ children }: Props) => children,
  (_, { isHeld }) => isHeld,
);

/**
 * Renders a list anew only while its screen is in sight. In a browser each change of the rows measures them, and those
 * of a covered screen have no height: the list would shrink and lose its place.
 */
export function HeldWhileCovered({ children }: { children: ReactNode }) {
  const isInSight = useContext(InSightContext);
  return <Held isHeld={Platform.OS === 'web' && !isInSight}>{children}</Held>;
}
