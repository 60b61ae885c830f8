import { defineFake } from '@/platform/fakes';
import type { Haptics } from './haptics';

export const fakeHaptics = defineFake(() => ({ taps: 0 }));

export const haptics: Haptics = { tap: () => void (fakeHaptics.taps += 1) };
