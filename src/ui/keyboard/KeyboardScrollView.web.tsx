// A browser keeps the focused field in view by itself.
export { ScrollView as KeyboardScrollView } from 'react-native';
