import { useMemo, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { findDropTargetId, resolveDrop, type DropTarget } from '@/core/conversations/list/dropTargets';
import { useTranslation } from '@/i18n/useTranslation';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { useStableCallback } from '@/ui/useStableCallback';
import { DragChatContext, type DragOperations, type MeasurableDropTarget } from './DragChatContext';
import { measureSpan, type ViewElement } from './measureSpan';

type Props = { children: ReactNode; onMoveToFolder: (conversationId: string, folderId: string | null) => void };

/** Holds the drag state of the list inside it, whose frame bounds the drop targets. */
export function DragChatProvider({ children, onMoveToFolder }: Props) {
  const frame = useRef<ViewElement>(null);
  const targets = useRef(new Map<string, MeasurableDropTarget>());
  // The drop reads this copy: the state may not have rendered yet.
  const draggedId = useRef<string | null>(null);
  const [draggingChatId, setDraggingChatId] = useState<string | null>(null);
  const [highlightedTargetId, setHighlightedTargetId] = useState<string | null>(null);
  const moveToFolder = useStableCallback(onMoveToFolder);

  const operations = useMemo((): DragOperations => {
    // Only mounted rows are targets, so measuring all of them costs the same in a list of any length.
    function lookUp(y: number): string | null {
      const measured = new Map<string, DropTarget>();
      for (const [id, { measure, ...kind }] of targets.current) {
        const span = measure();
        if (span) measured.set(id, { ...kind, ...span });
      }
      const frameSpan = measureSpan(frame.current);
      return frameSpan ? findDropTargetId(measured, frameSpan, y) : null;
    }
    function setDragged(id: string | null): void {
      draggedId.current = id;
      setDraggingChatId(id);
      setHighlightedTargetId(null);
    }
    return {
      registerDropTarget: (id, target) => void targets.current.set(id, target),
      unregisterDropTarget: (id) => void targets.current.delete(id),
      beginDrag: ({ id }) => setDragged(id),
      updateDragY: (y) => setHighlightedTargetId(lookUp(y)),
      endDrag(y) {
        const conversationId = draggedId.current;
        const drop = resolveDrop(targets.current.get(lookUp(y) ?? ''));
        setDragged(null);
        if (conversationId && drop) moveToFolder(conversationId, drop.folderId);
      },
      cancelDrag: () => setDragged(null),
    };
  }, [moveToFolder]);

  const context = useMemo(
    () => ({ ...operations, draggingChatId, highlightedTargetId }),
    [operations, draggingChatId, highlightedTargetId],
  );

  return (
    <DragChatContext value={context}>
      <View ref={frame} collapsable={false} style={[styles.frame, draggingChatId !== null && styles.raised]}>
        {children}
        {draggingChatId !== null && (
          <View style={styles.overlay}>
            <ContentColumn style={styles.column}>
              <DragHint />
            </ContentColumn>
          </View>
        )}
      </View>
    </DragChatContext>
  );
}

/** The hint floats above the list: pushing the list down would move every target under the finger. */
function DragHint() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={[styles.hint, { backgroundColor: colors.card, borderColor: colors.border }]}>
      <AlertText role="status" variant="caption" color={colors.textMuted} style={styles.hintText}>
        {t('common.chatList.dragHint')}
      </AlertText>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  // The hint stands over the search bar.
  raised: { zIndex: 2 },
  overlay: { position: 'absolute', bottom: '100%', left: 0, right: 0, pointerEvents: 'none' },
  column: { paddingHorizontal: spacing.lg },
  hint: {
    minHeight: 44,
    justifyContent: 'center',
    marginBottom: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
  hintText: { textAlign: 'center' },
});
