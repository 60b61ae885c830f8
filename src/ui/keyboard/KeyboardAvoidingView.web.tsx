// A browser resizes or shifts the page for its keyboard. What lies over the page avoids it by `overlay/avoidKeyboard`.
export { View as KeyboardAvoidingView } from 'react-native';
