import { useContext, useId, useState, type ComponentRef, type ReactNode, type Ref } from 'react';
import {
  Platform,
  StyleSheet,
  View,
  type StyleProp,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { AppText } from '@/ui/text/AppText';
import {
  INPUT_MIN_HEIGHT,
  INPUT_MULTILINE_MIN_HEIGHT,
  INPUT_PADDING_HORIZONTAL,
  INPUT_PADDING_VERTICAL,
  inputFocusRingStyle,
  inputSurfaceStyle,
  inputTextInputProps,
  inputTextStyle,
  type InputShape,
} from './inputTokens';
import { TextEntryContext } from './TextEntryContext';

/** What a `ref` of a text field holds: `focus()`, `blur()` and the like. */
export type TextFieldHandle = ComponentRef<typeof TextInput>;

export type TextFieldProps = Omit<TextInputProps, 'style'> & {
  label?: string;
  helpText?: string;
  /** Shown in place of the help text; marks the field invalid. */
  error?: string | null;
  leading?: ReactNode;
  trailing?: ReactNode;
  shape?: InputShape;
  containerStyle?: StyleProp<ViewStyle>;
  fieldStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  ref?: Ref<TextFieldHandle>;
};

/** Enter takes the focus away by default, to hide an on-screen keyboard. Without one, people type or tab on. */
const KEEPS_FOCUS_AT_ENTER = Platform.OS === 'web' && !matchMedia('(pointer: coarse)').matches;

/** The standard labelled text field. Inside a bottom sheet it keeps the sheet clear of the keyboard by itself. */
export function TextField({
  label,
  helpText,
  error,
  leading,
  trailing,
  shape = 'rounded',
  editable = true,
  multiline,
  onFocus,
  onBlur,
  containerStyle,
  fieldStyle,
  inputStyle,
  ...rest
}: TextFieldProps) {
  const theme = useTheme();
  const entry = useContext(TextEntryContext);
  const noteId = useId();
  const [focused, setFocused] = useState(false);
  const state = { disabled: !editable, focused, invalid: Boolean(error), shape, multiline };
  const note = error || helpText;
  const Note = error ? AlertText : AppText;

  return (
    <View style={[styles.block, containerStyle]}>
      {label ? (
        <AppText variant="caption" color={theme.colors.textMuted}>
          {label}
        </AppText>
      ) : null}
      <View style={[styles.frame, multiline && styles.multilineFrame, inputSurfaceStyle(theme, state), fieldStyle]}>
        {leading ? <View style={styles.slot}>{leading}</View> : null}
        <entry.Input
          {...inputTextInputProps(theme)}
          aria-label={rest.accessibilityLabel ?? label ?? rest.placeholder}
          aria-invalid={state.invalid}
          aria-describedby={note ? noteId : undefined}
          blurOnSubmit={KEEPS_FOCUS_AT_ENTER ? false : undefined}
          {...rest}
          editable={editable}
          multiline={multiline}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.entry, multiline && styles.multilineEntry, inputTextStyle(theme, state), inputStyle]}
        />
        {trailing ? <View style={styles.slot}>{trailing}</View> : null}
        {focused && editable && <View style={inputFocusRingStyle(theme, state)} />}
      </View>
      {note ? (
        <Note id={noteId} variant="caption" color={error ? theme.colors.errorText : theme.colors.textMuted}>
          {note}
        </Note>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 6 },
  frame: {
    minHeight: INPUT_MIN_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: INPUT_PADDING_HORIZONTAL,
  },
  multilineFrame: { minHeight: INPUT_MULTILINE_MIN_HEIGHT, alignItems: 'flex-start' },
  slot: { minWidth: 20, alignItems: 'center', justifyContent: 'center' },
  entry: { flex: 1, minWidth: 0, paddingHorizontal: 0, paddingVertical: INPUT_PADDING_VERTICAL },
  multilineEntry: { minHeight: INPUT_MULTILINE_MIN_HEIGHT - 2 * INPUT_PADDING_VERTICAL, alignSelf: 'stretch' },
});
