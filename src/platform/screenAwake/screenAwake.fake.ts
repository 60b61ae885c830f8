import type { ScreenAwake } from './screenAwake';

export const screenAwake: ScreenAwake = { keep: () => undefined };
