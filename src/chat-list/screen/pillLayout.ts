export const CHAT_LIST_PILL_HEIGHT = 58;
export const CHAT_LIST_PILL_BOTTOM_PAD = 12;
const CHAT_LIST_PILL_ABOVE_GAP = 16;
const FOOTER_GAP = 24;

/** The height above the screen's bottom edge that the pill navigation takes. */
function getChatListPillStackBottom(bottomInset: number): number {
  return Math.max(bottomInset, CHAT_LIST_PILL_BOTTOM_PAD) + CHAT_LIST_PILL_HEIGHT;
}

export function getNewFolderButtonBottom(bottomInset: number): number {
  return getChatListPillStackBottom(bottomInset) + CHAT_LIST_PILL_ABOVE_GAP;
}

export function getChatListFooterPaddingBottom(bottomInset: number): number {
  return getChatListPillStackBottom(bottomInset) + FOOTER_GAP;
}
