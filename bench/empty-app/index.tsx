import { Pressable, Text } from 'react-native';
import Svg from 'react-native-svg';

export default function EmptyScreen() {
  return (
    <Pressable role="button" aria-label="Log in">
      <Svg width={20} height={20} />
      <Text>Log in</Text>
    </Pressable>
  );
}
