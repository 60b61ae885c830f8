/** For an owner that keeps the view state between openings. The app's own sheet gets a fresh one with each. */
import { getInitialSheetViewState, type SheetView, type SheetViewState } from '@/core/chat-settings/sheetViews';

export function shouldResetSheetStateOnClose(visible: boolean): boolean {
  return !visible;
}

export function resetSheetViewState(): SheetViewState {
  return getInitialSheetViewState();
}

export function navigateToSettingsView(view: SheetView): SheetView {
  return view;
}

export function navigateBackToRoot(): SheetView {
  return 'root';
}
