import { memo, useContext, type ReactNode } from 'react';
import { Platform } from 'react-native';
import { IsVisibleContext } from './VisibilityProvider';

type Props = { isFrozen: boolean; children: ReactNode };

const Frozen = memo(
  ({ children }: Props) => children,
  (_, { isFrozen }) => isFrozen,
);

/**
 * Renders a list anew only while its screen is in sight. In a browser each change of the rows measures them, and those
 * of a covered screen have no height: the list would shrink and lose its place.
 */
export function FreezeWhileCovered({ children }: { children: ReactNode }) {
  const isVisible = useContext(IsVisibleContext);
  return <Frozen isFrozen={Platform.OS === 'web' && !isVisible}>{children}</Frozen>;
}
