/** A browser reports no version of its system. */
export const osVersion: string | number | undefined = undefined;
