// The phone that a journey runs on, as its Jest project names it.
globalThis.phone = { ...globalThis.phone, keyboard: 0, commits: 0 };
const { phone } = globalThis;

jest.doMock('react-native-safe-area-context', () => {
  const { createElement } = require('react');
  const mock = require('react-native-safe-area-context/jest/mock').default;
  const metrics = { frame: { x: 0, y: 0, width: phone.width, height: phone.height }, insets: phone.insets };
  const SafeAreaProvider = (props) => createElement(mock.SafeAreaProvider, { ...props, initialMetrics: metrics });
  return { ...mock, initialWindowMetrics: metrics, SafeAreaProvider };
});

jest.doMock('expo-localization', () => ({ getLocales: () => [{ languageTag: phone.language }] }));

jest.doMock('react-native/Libraries/Utilities/useColorScheme', () => ({
  __esModule: true,
  default: () => phone.colorScheme,
}));

// As it loads, the list library looks for this global, and then runs its code for React Native's new architecture.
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
