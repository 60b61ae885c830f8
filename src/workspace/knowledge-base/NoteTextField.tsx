import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { textTyped, type NoteField } from '@/core/knowledgebase/noteDraft';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { growsWithText } from '@/ui/inputs/growsWithText';
import {
  INPUT_FONT_SIZE,
  INPUT_LINE_HEIGHT,
  INPUT_MIN_HEIGHT,
  inputPaddingStyle,
  inputSurfaceStyle,
} from '@/ui/inputs/inputTokens';
import { TextField } from '@/ui/inputs/TextField';
import { AppText } from '@/ui/text/AppText';
import { LongText } from '@/ui/text/LongText';
import { changeDraft } from './noteDrafts';

const FIELDS = {
  title: { name: 'title', multiline: false, minHeight: INPUT_MIN_HEIGHT },
  summary: { name: 'summary', multiline: true, minHeight: 86 },
  contentMarkdown: { name: 'markdown', multiline: true, minHeight: 240 },
} as const;

type Props = { entryId: string; field: NoteField; text: string; isEditable: boolean };

/** Memoised, so that a key press renders only the field it goes into. */
export const NoteTextField = memo(function NoteTextField({ entryId, field, text, isEditable }: Props) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { name, multiline, minHeight } = FIELDS[field];
  const label = t(`common.mobileKnowledgebase.editor.${name}Label`);

  if (isEditable) {
    return (
      <TextField
        label={label}
        placeholder={t(`common.mobileKnowledgebase.editor.${name}Placeholder`)}
        value={text}
        onChangeText={(typed) => changeDraft(entryId, (draft) => textTyped(draft, field, typed))}
        multiline={multiline}
        fieldStyle={{ minHeight }}
        inputStyle={multiline && growsWithText}
      />
    );
  }
  return (
    <View style={styles.block}>
      <AppText variant="caption" color={theme.colors.textMuted}>
        {label}
      </AppText>
      <View style={[inputSurfaceStyle(theme, { disabled: true }), inputPaddingStyle(), { minHeight }]}>
        <LongText selectable style={styles.text}>
          {text}
        </LongText>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  block: { gap: 6 },
  text: { fontSize: INPUT_FONT_SIZE, lineHeight: INPUT_LINE_HEIGHT, fontWeight: '400' },
});
