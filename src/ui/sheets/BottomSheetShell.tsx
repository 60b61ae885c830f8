import { useId, useImperativeHandle, useMemo, useRef, type ReactNode, type Ref } from 'react';
import { StyleSheet, useWindowDimensions, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { TextEntryContext } from '@/ui/inputs/TextEntryContext';
import { useHomeBarRoom } from '@/ui/keyboard/useHomeBarRoom';
import { resolveSheetHorizontalMargin } from '@/ui/layout/layoutRules';
import { ScrollBackground } from '@/ui/layout/ScrollFade';
import { useLastShown } from '@/ui/overlay/useLastShown';
import { SheetTextInput } from './sheetContent';
import {
  computeMaxExpandedSnap,
  resolveOpeningIndex,
  resolveSnapPoints,
  SHEET_CORNER_RADIUS,
  SHEET_DEFAULT_SNAP_INDEX,
  type SnapPoint,
} from './sheetGeometry';
import { SheetSurface } from './SheetSurface';
import { SheetTitleContext } from './SheetTitleContext';
import type { BottomSheetShellHandle, SheetSurfaceProps } from './sheetTypes';
import { useSheetPresentation } from './useSheetPresentation';

export type { BottomSheetShellHandle };

type Options = {
  /** The content has no side padding of its own; `SheetHeader` has 16. */
  children?: ReactNode;
  /** "auto" fits the content and scrolls it; the content of a "snap" sheet fills it and brings a `SheetScrollView`. */
  sizing?: 'auto' | 'snap';
  snapPoints?: readonly SnapPoint[];
  initialSnapIndex?: number;
  enablePanDownToClose?: boolean;
  /** Over another sheet: "switch" hides that one meanwhile, "push" leaves it in sight. */
  stackBehavior?: 'switch' | 'push';
  sheetBackgroundColor?: string;
  sheetStyle?: StyleProp<ViewStyle>;
  /** The sheet's name. Not needed with a `SheetHeader`, whose title names it. */
  accessibilityLabel?: string;
  backdropAccessibilityLabel?: string;
};

type Props = Options & {
  visible: boolean;
  /** Once for each presentation, when the sheet has gone; also when the owner closed it. */
  onClose: () => void;
  ref?: Ref<BottomSheetShellHandle>;
};

const SHEET_TEXT_ENTRY = { Input: SheetTextInput };

/** Every bottom sheet of the app. Its content is mounted only while it is presented. */
export function BottomSheetShell({ visible, onClose, ref, ...options }: Props) {
  const { key, presented, leaving, onDismissed } = useSheetPresentation(visible, onClose);
  const surface = useRef<BottomSheetShellHandle>(null);
  useImperativeHandle(ref, () => ({ snapToIndex: (index) => surface.current?.snapToIndex(index) }), []);
  if (!presented) return null;
  return <PresentedSheet key={key} {...options} ref={surface} leaving={leaving} onDismissed={onDismissed} />;
}

function PresentedSheet({
  children,
  sizing = 'auto',
  snapPoints,
  initialSnapIndex = SHEET_DEFAULT_SNAP_INDEX,
  enablePanDownToClose = true,
  stackBehavior = 'switch',
  sheetBackgroundColor,
  sheetStyle,
  accessibilityLabel,
  backdropAccessibilityLabel,
  ...presentation
}: Options & Pick<SheetSurfaceProps, 'ref' | 'leaving' | 'onDismissed'>) {
  const { t } = useTranslation();
  const { colors, isDark } = useTheme();
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const titleId = useId();
  const background = sheetBackgroundColor ?? colors.background;
  const content = useLastShown(children, !presentation.leaving);
  const stops = useMemo(
    () => (sizing === 'snap' ? resolveSnapPoints(snapPoints, height, insets.top) : undefined),
    [sizing, snapPoints, height, insets.top],
  );

  return (
    <SheetSurface
      {...presentation}
      snapPoints={stops}
      initialSnapIndex={stops ? resolveOpeningIndex(stops, initialSnapIndex, height - insets.top) : 0}
      maxHeight={computeMaxExpandedSnap(height, insets.top)}
      topInset={insets.top}
      bottomInset={useHomeBarRoom()}
      sideMargin={Math.max(resolveSheetHorizontalMargin(width), insets.left, insets.right)}
      enablePanDownToClose={enablePanDownToClose}
      stackBehavior={stackBehavior}
      backgroundStyle={[
        styles.background,
        // A dark sheet hardly differs from the dimmed page behind it, nor does any in a browser's high contrast, which
        // shows all borders.
        { backgroundColor: background, borderColor: isDark ? colors.border : background },
        sheetStyle,
      ]}
      accessibilityLabel={accessibilityLabel ?? t('common.ui.sheet')}
      titleId={accessibilityLabel ? undefined : titleId}
      backdropAccessibilityLabel={backdropAccessibilityLabel ?? t('common.ui.closeSheetBackdrop')}
    >
      <SheetTitleContext value={titleId}>
        <ScrollBackground value={background}>
          <TextEntryContext value={SHEET_TEXT_ENTRY}>{content}</TextEntryContext>
        </ScrollBackground>
      </SheetTitleContext>
    </SheetSurface>
  );
}

const styles = StyleSheet.create({
  background: {
    borderRadius: 0,
    borderTopLeftRadius: SHEET_CORNER_RADIUS,
    borderTopRightRadius: SHEET_CORNER_RADIUS,
    borderWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: 0,
  },
});
