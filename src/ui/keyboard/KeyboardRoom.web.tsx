// A browser makes room for its keyboard by itself.
export { View as KeyboardRoom } from 'react-native';
