export const frame = {
  openNavigation: 'Open navigation menu',
  skipToContent: 'Skip to content',
  closeNavigation: 'Close navigation menu',
  signOutFailed: "Signing out didn't work. You are still signed in.",
  screenFailed: 'This screen could not be opened. Check your connection and reload.',
  reload: 'Reload',
};
