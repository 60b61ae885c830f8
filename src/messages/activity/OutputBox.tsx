import { StyleSheet, View } from 'react-native';
import { outputText } from '@/theme/messageTypography';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LongText } from '@/ui/text/LongText';

type Props = { text: string; isError?: boolean; monospaced?: boolean; muted?: boolean };

/** Text that a tool returned. */
export function OutputBox({ text, isError = false, monospaced = false, muted = false }: Props) {
  const { colors } = useTheme();
  const { color, ...frame } = isError
    ? { color: colors.errorText, backgroundColor: colors.errorSoft, borderColor: colors.error }
    : {
        color: muted ? colors.textMuted : colors.text,
        backgroundColor: colors.backgroundAlt,
        borderColor: colors.border,
      };
  return (
    <View style={[styles.box, frame]}>
      <LongText variant="caption" selectable color={color} style={monospaced && outputText.code}>
        {text}
      </LongText>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: spacing.md, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
});
