import * as NativeHaptics from 'expo-haptics';

/** A small touch under the finger. It never fails: a device without a motor simply stays still. */
export interface Haptics {
  tap(): void;
}

export const haptics: Haptics = {
  tap: () => void NativeHaptics.impactAsync(NativeHaptics.ImpactFeedbackStyle.Light).catch(() => undefined),
};
