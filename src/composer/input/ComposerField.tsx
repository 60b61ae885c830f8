import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { inputTextInputProps, inputTextStyle } from '@/ui/inputs/inputTokens';
import { withFontScale } from '@/ui/text/fontScale';
import { useFieldBehavior, type FieldBehavior } from './fieldBehavior';

export const COMPOSER_LINE_HEIGHT = 22;

/** iOS reports a text's height only when the field's height changes, so the field grows a little once it overflows. */
const OVERFLOW_GROWTH = Platform.OS === 'ios' ? 1 : 0;

type Props = FieldBehavior &
  Pick<TextInputProps, 'id' | 'placeholder' | 'onChangeText' | 'onFocus' | 'onBlur'> & {
    disabled: boolean;
    minHeight: number;
    /** The text scrolls beyond this height. */
    maxHeight: number;
  };

/** The bare text entry of the composer and of its editor. The frame around it shows the focus. */
export function ComposerField(props: Props) {
  const { field, value, onContentHeight, onSubmit, disabled, minHeight, maxHeight, placeholder, ...handlers } = props;
  const { t } = useTranslation();
  const theme = useTheme();
  const behavior = useFieldBehavior({ field, value, onContentHeight, onSubmit });
  const label = placeholder ?? t('common.chat.placeholder');

  return (
    <TextInput
      {...inputTextInputProps(theme)}
      {...behavior}
      {...handlers}
      ref={field}
      multiline
      aria-label={label}
      placeholder={label}
      value={value}
      editable={!disabled}
      style={[
        styles.entry,
        inputTextStyle(theme, { disabled, multiline: true }),
        withFontScale({ fontSize: typography.body, lineHeight: COMPOSER_LINE_HEIGHT }),
        { minHeight, maxHeight: maxHeight + OVERFLOW_GROWTH },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  entry: {
    // Covers the frame's tap area.
    position: 'relative',
    // In a low window the buttons below it keep their place above the keyboard.
    flexShrink: 1,
    // iOS pads the top of a multiline entry unless that side is named.
    padding: 0,
    paddingTop: 0,
    marginHorizontal: 6,
  },
});
