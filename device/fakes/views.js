// Stands in for what native views do. `device/layout/` gives them their places.
jest.doMock('react-native-gesture-handler/lib/module/handlers/gestures/installUIRuntimeBindings', () => ({
  installUIRuntimeBindings() {},
}));
jest.doMock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));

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
