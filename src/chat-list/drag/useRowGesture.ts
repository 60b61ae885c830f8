import { useEffect, useRef, useState, type ReactNode } from 'react';
import type { ViewStyle } from 'react-native';
import {
  isRowLifted,
  stepRowGesture,
  type RowGestureEffect,
  type RowGestureEvent,
  type RowGesturePhase,
} from '@/core/conversations/list/rowGesture';
import type { Conversation } from '@/core/conversations/types';
import { appState } from '@/platform/appState/appState';
import { haptics } from '@/platform/haptics/haptics';
import { shadows } from '@/theme/fixedColors';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { useStableCallback } from '@/ui/useStableCallback';
import { useDragChatContext } from './DragChatContext';

export type DraggableRowProps = { conversation: Conversation; onOpenMenu: () => void; children: ReactNode };

export const LIFTED_SCALE = 1.04;
export const LIFTED_Z_INDEX = 20;
/** Over a target the row leaves its first half free, so that the name of the folder can be read there. */
const OVER_TARGET: ViewStyle = { marginLeft: '50%' };

/** What a device's and a browser's draggable row share: they only turn their pointer's events into `report` calls. */
export function useRowGesture({ conversation, onOpenMenu }: DraggableRowProps) {
  const { colors } = useTheme();
  const drag = useDragChatContext();
  const phase = useRef<RowGesturePhase>('idle');
  const [lifted, setLifted] = useState(false);

  const report = useStableCallback((event: RowGestureEvent) => {
    const y = 'y' in event ? event.y : 0;
    const run: Record<RowGestureEffect, () => void> = {
      vibrate: () => haptics.tap(),
      beginDrag: () => drag.beginDrag(conversation),
      updateDrag: () => drag.updateDragY(y),
      drop: () => drag.endDrag(y),
      cancelDrag: drag.cancelDrag,
      openMenu: onOpenMenu,
    };
    const next = stepRowGesture(phase.current, event);
    phase.current = next.phase;
    setLifted(isRowLifted(next.phase));
    next.effects.forEach((effect) => run[effect]());
  });

  useEffect(() => {
    if (!lifted) return undefined;
    return appState.subscribe((status) => status !== 'active' && report({ type: 'cancel' }));
  }, [lifted, report]);

  // A refresh of the list can remove the row during its drag.
  useEffect(() => () => report({ type: 'cancel' }), [report]);

  const liftedStyle: ViewStyle | false = lifted && {
    backgroundColor: colors.card,
    borderRadius: radius.md,
    boxShadow: shadows.roundButton,
    ...(drag.highlightedTargetId !== null && OVER_TARGET),
  };
  return { phase, lifted, liftedStyle, report };
}
