import { StyleSheet, Text } from 'react-native';

/** Names a screen whose header shows no title, for those who find their way by headings. */
export function VisuallyHiddenHeading({ children }: { children: string }) {
  return (
    <Text role="heading" style={styles.unseen}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({ unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' } });
