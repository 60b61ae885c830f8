// Stands in for what native views do. `device/layout/` gives them their places.
jest.doMock('react-native-gesture-handler/lib/module/handlers/gestures/installUIRuntimeBindings', () => ({
  installUIRuntimeBindings() {},
}));

// Animations run as on a phone, but in a quarter of the time.
const clock = () => 4 * performance.now();
Object.defineProperty(globalThis, '_getAnimationTimestamp', { get: () => clock, set() {}, configurable: true });
jest.doMock('react-native-worklets/lib/module/runLoop/uiRuntime/mockedRequestAnimationFrame', () => ({
  mockedRequestAnimationFrame: (callback) => setTimeout(() => callback(clock()), 16),
}));

// Tells the layout when the tree has changed.
jest.doMock('react-reconciler', () => {
  const createReconciler = jest.requireActual('react-reconciler');
  return (renderer) =>
    createReconciler({
      ...renderer,
      resetAfterCommit(container) {
        globalThis.phone.commits += 1;
        renderer.resetAfterCommit(container);
      },
    });
});

// `device/layout/keyboard.ts` does what the views of this library do.
jest.doMock('react-native-keyboard-controller', () => {
  const { useSyncExternalStore } = require('react');
  const { Keyboard } = require('react-native');
  const subscribe = (onChange) => {
    const subscriptions = ['keyboardDidShow', 'keyboardDidHide'].map((name) => Keyboard.addListener(name, onChange));
    return () => subscriptions.forEach((subscription) => subscription.remove());
  };
  const isVisible = () => globalThis.phone.keyboard > 0;
  return {
    ...require('react-native-keyboard-controller/jest'),
    KeyboardController: { state: () => ({ height: globalThis.phone.keyboard }) },
    useKeyboardState: (select) => select({ isVisible: useSyncExternalStore(subscribe, isVisible) }),
  };
});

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
