/**
 * Call it while the mention sheet is open. Returns the function that ends it. Does nothing on a device, which has put
 * its keyboard away.
 */
export const typeBehindMention =
  (_close: () => void): (() => void) =>
  () =>
    undefined;
