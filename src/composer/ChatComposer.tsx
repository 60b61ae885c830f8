import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { COMPOSER_LINE_HEIGHT, ComposerField } from '@/composer/input/ComposerField';
import { ComposerFullscreenModal } from '@/composer/input/ComposerFullscreenModal';
import type { ComposerProps } from '@/composer/input/composerTypes';
import { focusAtEnd, keepTyping } from '@/composer/input/fieldBehavior';
import { resolveSendActions } from '@/composer/input/resolveSendActions';
import { SWIPE_HANDLE_HEIGHT, SwipeHandle } from '@/composer/input/SwipeHandle';
import { ComposerToolbar, TOOLBAR_HEIGHT } from '@/composer/toolbar/ComposerToolbar';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronUp } from '@/ui/icons';
import { INPUT_BORDER_WIDTH, inputFocusRingStyle, inputSurfaceStyle } from '@/ui/inputs/inputTokens';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { focusField } from '@/ui/keyboard/focusField';
import { Pressable } from '@/ui/press/Pressable';
import { scaleWithText } from '@/ui/text/fontScale';

/**
 * Leads a browser's focus to the inline field. It changes with each page load, because Firefox writes a restored tab's
 * texts into the fields with the same ids. By then this field belongs to a new chat.
 */
export const COMPOSER_ID = `composer-${Date.now()}`;

const MAX_INLINE_HEIGHT = 4 * COMPOSER_LINE_HEIGHT;
const PADDING = { top: 14, bottom: 10 };

const lineHeight = () => scaleWithText(COMPOSER_LINE_HEIGHT);

/** The composer's height around one line of text. A phone itself would let the frame get lower than what it holds. */
function leastComposerHeight(overflows: boolean): number {
  const top = overflows ? SWIPE_HANDLE_HEIGHT : PADDING.top;
  return top + lineHeight() + TOOLBAR_HEIGHT + PADDING.bottom + 2 * INPUT_BORDER_WIDTH;
}

export type ChatComposerHandle = {
  closeEditor: () => void;
  /** Puts the caret at the end of the text. Does nothing while the full-screen editor is open. */
  focus: () => void;
};

/** The chat input. It is controlled: its parent holds the text and sets the outer margins. */
export function ChatComposer({ ref, ...composer }: ComposerProps & { ref?: Ref<ChatComposerHandle> }) {
  const { value, disabled } = composer;
  const { t } = useTranslation();
  const theme = useTheme();
  const field = useRef<TextFieldHandle>(null);
  const [isFullscreen, setIsFullscreen] = useState(false);
  const [focused, setFocused] = useState(false);
  const [overflows, setOverflows] = useState(false);
  // A device reports no new height for a text that was emptied from outside.
  if (overflows && value === '') setOverflows(false);

  const focus = () => {
    if (!isFullscreen) focusField(field.current);
  };
  useImperativeHandle(ref, () => ({
    closeEditor: () => setIsFullscreen(false),
    focus() {
      if (!isFullscreen) focusAtEnd(field.current);
    },
  }));

  const { canSend, send, onRightPress } = resolveSendActions(composer);
  const handleRightPress = () => {
    keepTyping(field.current);
    onRightPress();
  };
  const frame = { radius: radius.xl, disabled, focused };

  return (
    <View
      style={[
        styles.surface,
        !overflows && styles.withoutHandle,
        { minHeight: leastComposerHeight(overflows) },
        inputSurfaceStyle(theme, frame),
      ]}
    >
      {/* One line is a small target: a tap anywhere on the frame is meant for the field. */}
      <Pressable aria-hidden tabIndex={-1} onPress={focus} style={[StyleSheet.absoluteFill, styles.tapArea]} />
      {overflows && (
        <SwipeHandle
          accessibilityLabel={t('common.chat.composer.expand')}
          direction="up"
          onTrigger={() => setIsFullscreen(true)}
        >
          <IconChevronUp size={18} color={theme.colors.iconMuted} />
        </SwipeHandle>
      )}
      <ComposerField
        id={COMPOSER_ID}
        field={field}
        value={value}
        placeholder={composer.placeholder}
        disabled={disabled}
        // In a low window the frame has room for exactly one line. With that as the minimum, a rounding error could keep
        // the field at its full height on a phone.
        minHeight={lineHeight() - 1}
        maxHeight={MAX_INLINE_HEIGHT}
        onChangeText={composer.onChangeText}
        onContentHeight={(height) => setOverflows(height > MAX_INLINE_HEIGHT)}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onSubmit={send}
      />
      <ComposerToolbar {...composer} canSend={canSend} onRightPress={handleRightPress} />
      {focused && !disabled && <View style={inputFocusRingStyle(theme, frame)} />}
      <ComposerFullscreenModal {...composer} visible={isFullscreen} onClose={() => setIsFullscreen(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  surface: { flexShrink: 1, paddingHorizontal: 10, paddingBottom: PADDING.bottom },
  withoutHandle: { paddingTop: PADDING.top },
  tapArea: { cursor: 'auto' },
});
