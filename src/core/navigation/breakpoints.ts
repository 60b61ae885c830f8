/** Window widths in points, shared with the web client. The app's layout reads `narrow` alone. */
export const BREAKPOINTS = {
  mobile: 640,
  tablet: 1024,
  desktop: 1280,
  compact: 1200,
  hideSidebar: 1160,
  narrow: 1100,
  autoFold: 1080,
} as const;
