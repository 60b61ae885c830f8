import { StyleSheet, View } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { messageText } from '@/theme/messageTypography';
import { radius } from '@/theme/scales';
import { AppText } from '@/ui/text/AppText';

/** The menu around it is the button. */
export function UserMessageBubble({ backgroundColor, content }: { backgroundColor: string; content: string }) {
  return (
    <View style={[styles.bubble, { backgroundColor }]}>
      <AppText color={fixedColors.white} style={messageText.bubble}>
        {content}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({ bubble: { borderRadius: radius.lg, paddingHorizontal: 14, paddingVertical: 10 } });
