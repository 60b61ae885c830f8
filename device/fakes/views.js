// Stands in for native views and for measuring: nothing is laid out here.
jest.doMock('react-native-gesture-handler/lib/module/handlers/gestures/installUIRuntimeBindings', () => ({
  installUIRuntimeBindings() {},
}));
jest.doMock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);
jest.doMock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));

// A menu opens only once its anchor has been measured.
const nativeMethods = require('@react-native/jest-preset/jest/MockNativeMethods').default;
nativeMethods.measure.mockImplementation((done) => done(0, 0, 390, 100, 0, 0));
nativeMethods.measureInWindow.mockImplementation((done) => done(0, 0, 390, 100));

// iOS reports when a modal has gone, and menus act only then.
jest.doMock('react-native/Libraries/Modal/Modal', () => {
  const { createElement, useEffect, useRef } = require('react');
  function Modal(props) {
    const wasVisible = useRef(false);
    useEffect(() => {
      if (wasVisible.current && !props.visible && process.env.EXPO_OS === 'ios') props.onDismiss?.();
      wasVisible.current = props.visible;
    });
    return props.visible ? createElement('Modal', props) : null;
  }
  return { __esModule: true, default: Modal };
});
