import { StyleSheet, View } from 'react-native';
import { readPieces } from '@/core/assistant-text/pieces';
import { fenced } from '@/core/assistant-text/showPieces';
import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { fixedColors } from '@/theme/fixedColors';
import { palette } from '@/theme/palette';
import { radius, spacing } from '@/theme/scales';
import { Markdown } from '@/ui/markdown/Markdown';
import { LongText } from '@/ui/text/LongText';

/** A message exactly as it is stored: an answer's tool blocks, reasoning and markers stay in its text. */
export function ReadOnlyBubble({ message }: { message: ChatMessage }) {
  const { role } = message;
  const text = messageText(message);
  const isUser = role === 'user';
  return (
    <View role="article" style={[styles.bubble, isUser ? styles.own : styles.other]}>
      {role === 'assistant' ? (
        <Markdown text={readPieces(text).map(fenced).join('')} />
      ) : (
        <LongText selectable color={isUser ? fixedColors.white : undefined}>
          {text}
        </LongText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: { maxWidth: '88%', marginBottom: spacing.md, padding: spacing.md, borderRadius: radius.lg },
  own: { alignSelf: 'flex-end', backgroundColor: palette.blue[600] },
  other: { alignSelf: 'flex-start', backgroundColor: fixedColors.hoverWash },
});
