export const ui = {
  retry: 'Try again',
  connectionLost: "The server can't be reached. Check your connection and try again.",
  cancel: 'Cancel',
  ok: 'OK',
  sheet: 'Dialog',
  closeSheet: 'Close chat settings',
  closeSheetBackdrop: 'Close sheet backdrop',
  closeSheetHint: 'Closes the sheet',
  closeModalBackdrop: 'Close modal backdrop',
  closeMenu: 'Close menu',
  resizeSheet: 'Change sheet height',
  openMenu: 'Show actions',
};
