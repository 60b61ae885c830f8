import type { Repeats } from './doubleTapGuard';

/** Tells a browser's keys which control takes each press of a quick series. */
export const repeatsProps = (_repeats: Repeats): object => ({});
