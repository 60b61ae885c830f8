import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { Markdown } from './Markdown';

/** A model's reasoning, set smaller than its answer. */
export function ReasoningBlock({ text, isGrowing }: { text: string; isGrowing?: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.panel, { borderColor: colors.border }]}>
      <Markdown text={text} isGrowing={isGrowing} size="compact" />
    </View>
  );
}

const styles = StyleSheet.create({ panel: { borderStartWidth: 2, marginStart: 7, paddingStart: 10, marginBottom: 8 } });
