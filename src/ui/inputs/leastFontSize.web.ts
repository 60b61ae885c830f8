/** Between the largest iPhone's width and the smallest iPad's. */
const TABLET_WIDTH = 600;

/** Only the browsers of iPhones and iPads know this property, also while they ask for a computer's pages. */
const isOnTouchSafari = globalThis.CSS?.supports('-webkit-touch-callout', 'none');

/** An iPhone zooms the page in on a field with smaller text, and leaves it so. An iPad doesn't. */
export const LEAST_FONT_SIZE = isOnTouchSafari && Math.min(screen.width, screen.height) < TABLET_WIDTH ? 16 : 0;
