// The phones that the app is laid out for, in points.

/** The keyboard is the one that the system brings. */
const phone = (os, width, height, insets, keyboardHeight, fontScale = 1) => ({
  os,
  width,
  height,
  insets: { top: 0, right: 0, bottom: 0, left: 0, ...insets },
  keyboardHeight,
  fontScale,
  scale: 3,
  language: 'en-US',
  colorScheme: 'light',
});

export const phones = {
  ios: {
    phone: phone('ios', 390, 844, { top: 59, bottom: 34 }, 336),
    small: phone('ios', 320, 568, { top: 20 }, 253, 2),
    sideways: phone('ios', 844, 390, { right: 59, bottom: 21, left: 59 }, 209),
  },
  android: {
    phone: phone('android', 390, 844, { top: 24, bottom: 24 }, 300),
    small: phone('android', 320, 568, { top: 24, bottom: 48 }, 240, 2),
    sideways: phone('android', 844, 390, { top: 24, bottom: 24 }, 200),
  },
};
