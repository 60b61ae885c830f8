import { StyleSheet, View } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { messageText } from '@/theme/messageTypography';
import { radius } from '@/theme/scales';
import { LongText } from '@/ui/text/LongText';

/** The menu around it is the button. */
export function UserMessageBubble({ backgroundColor, content }: { backgroundColor: string; content: string }) {
  return (
    <View style={[styles.bubble, { backgroundColor }]}>
      <LongText color={fixedColors.white} style={messageText.bubble}>
        {content}
      </LongText>
    </View>
  );
}

const styles = StyleSheet.create({ bubble: { borderRadius: radius.lg, paddingHorizontal: 14, paddingVertical: 10 } });
