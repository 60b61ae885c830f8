import type { Repeats } from './takesPress';

/** Tells a browser's keys which control takes each press of a quick series. */
export const repeatsProps = (_repeats: Repeats): object => ({});
