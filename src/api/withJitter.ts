/** After a portal's restart, everybody whose answer broke off would otherwise ask again in the same second. */
export const withJitter = (ms: number) => ms * (0.75 + Math.random() / 2);
