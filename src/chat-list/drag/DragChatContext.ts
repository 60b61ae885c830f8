import { createContext, useContext } from 'react';
import type { DropTargetKind, Span } from '@/core/conversations/list/dropTargets';
import type { Conversation } from '@/core/conversations/types';

/** A target reports its place when asked, since scrolling moves it without a new layout. */
export type MeasurableDropTarget = DropTargetKind & { measure: () => Span | undefined };

export type DragOperations = {
  registerDropTarget: (id: string, target: MeasurableDropTarget) => void;
  unregisterDropTarget: (id: string) => void;
  beginDrag: (conversation: Conversation) => void;
  updateDragY: (y: number) => void;
  endDrag: (y: number) => void;
  cancelDrag: () => void;
};

export type DragState = { draggingChatId: string | null; highlightedTargetId: string | null };

const ignore = () => {};

/** Outside a provider it is inert, so that rows and headers work on the tabs without dragging. */
export const DragChatContext = createContext<DragState & DragOperations>({
  draggingChatId: null,
  highlightedTargetId: null,
  registerDropTarget: ignore,
  unregisterDropTarget: ignore,
  beginDrag: ignore,
  updateDragY: ignore,
  endDrag: ignore,
  cancelDrag: ignore,
});

export const useDragChatContext = () => useContext(DragChatContext);
