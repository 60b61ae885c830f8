import type { Insets } from 'react-native';

/** A phone itself reacts to taps around a control, as `hitSlop` says. */
export function HitSlopArea(_props: { hitSlop: Insets | number | null | undefined }): null {
  return null;
}
