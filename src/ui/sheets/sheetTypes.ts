import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { SnapPoint } from './sheetGeometry';

export type BottomSheetShellHandle = { snapToIndex: (index: number) => void };

/** One presentation of a sheet: it comes up as it mounts and reports when it has gone, whatever the cause. */
export type SheetSurfaceProps = {
  /** The owner has asked to close the sheet. */
  leaving: boolean;
  onDismissed: () => void;
  /** None for a sheet that takes the height of its content. */
  snapPoints: SnapPoint[] | undefined;
  initialSnapIndex: number;
  maxHeight: number;
  topInset: number;
  bottomInset: number;
  sideMargin: number;
  enablePanDownToClose: boolean;
  stackBehavior: 'switch' | 'push';
  backgroundStyle: StyleProp<ViewStyle>;
  accessibilityLabel: string;
  /** The id of a title in the content, which names the sheet in place of the label. */
  titleId: string | undefined;
  backdropAccessibilityLabel: string;
  ref: Ref<BottomSheetShellHandle>;
  children: ReactNode;
};
