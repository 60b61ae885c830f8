import { palette } from './palette';

/** Colours that are the same in both appearances. */
export const fixedColors = {
  white: '#FFFFFF',
  black: '#000000',
  modalBackdrop: 'rgba(0,0,0,0.45)',
  drawerBackdrop: 'rgba(0,0,0,0.5)',
  /** Behind a picture that fills the screen. */
  mediaBackdrop: 'rgba(0,0,0,0.92)',
  /** A round button on a video or on `mediaBackdrop`. */
  controlOnMedia: 'rgba(255,255,255,0.18)',
  /** Laid over any surface, light or dark, under a pointer or a finger. */
  hoverWash: 'rgba(127,135,150,0.14)',
} as const;

/** Values for the `boxShadow` style. */
export const shadows = {
  card: '0 8px 18px rgba(0,0,0,0.08)',
  premium: '0 10px 18px rgba(124,58,237,0.25)',
  floating: '0 12px 32px rgba(0,0,0,0.22)',
  roundButton: '0 2px 8px rgba(0,0,0,0.24)',
  thumb: '0 1px 3px rgba(0,0,0,0.3)',
} as const;

export const artworkColors = {
  logoOnLight: [palette.indigo[600], palette.purple[600]],
  logoOnDark: [palette.blue[300], palette.indigo[300], palette.purple[300]],
  wordmarkAccentOnLight: palette.indigo[600],
  wordmarkAccentOnDark: palette.indigo[300],
  vendorInk: '#393939',
  vendorGreys: ['#1A1A1A', '#393939', '#555555', '#717171', '#8E8E8E'],
} as const;
