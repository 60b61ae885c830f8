export const frame = {
  openNavigation: 'Open navigation menu',
  skipToContent: 'Skip to content',
  closeNavigation: 'Close navigation menu',
  unavailableTitle: "This isn't available in the app yet",
  backToChat: 'Back to chat',
  signOutFailed: "Signing out didn't work. You are still signed in.",
  screenFailed: 'This screen could not be opened. Check your connection and reload.',
  reload: 'Reload',
};
