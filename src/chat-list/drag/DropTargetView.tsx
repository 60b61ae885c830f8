import { useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { DropTargetKind } from '@/core/conversations/list/dropTargets';
import { useTheme } from '@/theme/useAppTheme';
import { useDragChatContext } from './DragChatContext';
import { measureSpan, type ViewElement } from './measureSpan';

type Props = DropTargetKind & { id?: string; highlighted: boolean; style?: StyleProp<ViewStyle>; children: ReactNode };

/** A row that is a drop target while it is mounted and has an id. */
export function DropTargetView({ id, type, folderId, highlighted, style, children }: Props) {
  const { colors } = useTheme();
  const { registerDropTarget, unregisterDropTarget } = useDragChatContext();
  const view = useRef<ViewElement>(null);

  useEffect(() => {
    if (!id) return undefined;
    registerDropTarget(id, { type, folderId, measure: () => measureSpan(view.current) });
    return () => unregisterDropTarget(id);
  }, [id, type, folderId, registerDropTarget, unregisterDropTarget]);

  return (
    <View ref={view} collapsable={false} style={style}>
      {highlighted && (
        <View
          testID="drop-highlight"
          style={[styles.highlight, { borderColor: colors.primary, backgroundColor: colors.primarySoft }]}
        />
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  highlight: { position: 'absolute', inset: 0, borderWidth: 1, borderRadius: 10, pointerEvents: 'none' },
});
