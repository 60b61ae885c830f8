/** Once the account's mode or the user's own choice is in effect, no older copy replaces it, also not another account's. */
export const appearanceChoice = { isSettled: false };
