export type SheetView = 'root' | 'settingsHub' | 'chatView' | 'folder' | 'encryption' | 'knowledge' | 'plugins';
export type SheetViewState = { view: SheetView; showCreateFolder: boolean };

const HUB_VIEWS: readonly SheetView[] = ['encryption', 'knowledge', 'plugins'];

export function getInitialSheetViewState(): SheetViewState {
  return { view: 'root', showCreateFolder: false };
}

export function navigateBack(view: SheetView): SheetView {
  return HUB_VIEWS.includes(view) ? 'settingsHub' : 'root';
}

export function getSheetTitleByView<Title>(view: SheetView, titles: Record<SheetView, Title>): Title {
  return titles[view];
}
