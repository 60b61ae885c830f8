// A browser resizes or shifts the page for its keyboard. What lies over the page keeps clear of it (`overlay/keepInSight`).
export { View as KeyboardRoom } from 'react-native';
