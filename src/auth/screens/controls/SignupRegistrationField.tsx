import { useId, useState, type Ref } from 'react';
import { StyleSheet, TextInput, View, type TextInputProps } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconEye, IconEyeOff, type IconComponent } from '@/ui/icons';
import { inputFocusRingStyle, inputSurfaceStyle, inputTextInputProps, inputTextStyle } from '@/ui/inputs/inputTokens';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { AuthErrorText } from './authMessages';

type Props = Omit<TextInputProps, 'style' | 'onFocus' | 'onBlur'> & {
  /** Also the field's name to a screen reader. */
  placeholder: string;
  error?: string;
  /** The error isn't announced, only read with the field. */
  silentError?: boolean;
  icon?: IconComponent;
  showPasswordToggle?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  ref?: Ref<TextFieldHandle>;
};

const MIN_HEIGHT = 48;
const SLOT_INSET = 10;
const ICON_SLOT_WIDTH = 36;
const TOGGLE_SLOT_WIDTH = 40;

/** The pill-shaped field of the sign-in and sign-up forms. */
export function SignupRegistrationField({
  error,
  silentError,
  icon: Icon,
  showPasswordToggle,
  onFocus,
  onBlur,
  ...input
}: Props) {
  const { t } = useTranslation();
  const theme = useTheme();
  const errorId = useId();
  const [focused, setFocused] = useState(false);
  const [revealed, setRevealed] = useState(false);
  const state = { shape: 'pill', textAlign: 'center', focused, invalid: Boolean(error) } as const;
  // The padding is equal on both sides, so that the text stays centred and never runs under an icon.
  const paddingHorizontal = SLOT_INSET + (showPasswordToggle ? TOGGLE_SLOT_WIDTH : Icon ? ICON_SLOT_WIDTH : 0);

  return (
    <View style={styles.block}>
      <View style={[styles.surface, inputSurfaceStyle(theme, state)]}>
        <TextInput
          {...inputTextInputProps(theme)}
          aria-label={input.placeholder}
          aria-invalid={state.invalid}
          aria-describedby={error ? errorId : undefined}
          autoCorrect={false}
          // The focus stays after Enter, so that a refused entry can be corrected at once.
          blurOnSubmit={false}
          secureTextEntry={showPasswordToggle && !revealed}
          // An iPhone would curl the quotes in a revealed password.
          keyboardType={showPasswordToggle ? 'ascii-capable' : undefined}
          {...input}
          onFocus={() => {
            setFocused(true);
            onFocus?.();
          }}
          onBlur={() => {
            setFocused(false);
            onBlur?.();
          }}
          style={[styles.input, inputTextStyle(theme, state), { paddingHorizontal }]}
        />
        {Icon && (
          <View style={styles.icon}>
            <Icon size={20} color={theme.colors.input.icon} />
          </View>
        )}
        {showPasswordToggle && (
          <IconButton
            icon={revealed ? IconEyeOff : IconEye}
            accessibilityLabel={t(revealed ? 'common.mobileAuth.hidePassword' : 'common.mobileAuth.showPassword')}
            size={TOGGLE_SLOT_WIDTH}
            iconSize={22}
            color={theme.colors.input.icon}
            repeats
            onPress={() => setRevealed(!revealed)}
            style={styles.toggle}
          />
        )}
        {focused && <View style={inputFocusRingStyle(theme, state)} />}
      </View>
      <AuthErrorText id={errorId} silent={silentError}>
        {error}
      </AuthErrorText>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 6 },
  surface: { justifyContent: 'center' },
  // The input is rounded too, because a browser tints an input that it has autofilled.
  input: { minHeight: MIN_HEIGHT, paddingVertical: 12, borderRadius: MIN_HEIGHT, textAlignVertical: 'center' },
  icon: { position: 'absolute', left: SLOT_INSET, width: ICON_SLOT_WIDTH, alignItems: 'center', pointerEvents: 'none' },
  toggle: { position: 'absolute', right: SLOT_INSET },
});
