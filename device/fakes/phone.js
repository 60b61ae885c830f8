// The phone that a journey runs on.
const os = process.env.EXPO_OS;
const insets = os === 'ios' ? { top: 59, right: 0, bottom: 34, left: 0 } : { top: 24, right: 0, bottom: 0, left: 0 };
const phone = { os, width: 390, height: 844, scale: 3, fontScale: 1, insets, keyboard: 0 };
globalThis.phone = phone;

jest.doMock('react-native-safe-area-context', () => {
  const { createElement } = require('react');
  const mock = require('react-native-safe-area-context/jest/mock').default;
  const metrics = { frame: { x: 0, y: 0, width: phone.width, height: phone.height }, insets };
  const SafeAreaProvider = (props) => createElement(mock.SafeAreaProvider, { ...props, initialMetrics: metrics });
  return { ...mock, initialWindowMetrics: metrics, SafeAreaProvider };
});

// The list has a way of its own for React Native's present architecture, which it looks for as it loads.
jest.doMock('@legendapp/list/react-native', () => {
  globalThis.nativeFabricUIManager = {};
  const list = jest.requireActual('@legendapp/list/react-native');
  delete globalThis.nativeFabricUIManager;
  return list;
});

// Jest has no native driver, so animated values have to pass through the tree.
jest.doMock('react-native/src/private/animated/NativeAnimatedHelper', () => {
  const { default: helper } = jest.requireActual('react-native/src/private/animated/NativeAnimatedHelper');
  return { __esModule: true, default: { ...helper, shouldUseNativeDriver: () => false } };
});
