import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ComposerToolbar } from '@/composer/toolbar/ComposerToolbar';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { TextFieldHandle } from '@/ui/inputs/TextField';
import { KeyboardAvoidingView } from '@/ui/keyboard/KeyboardAvoidingView';
import { useHomeBarRoom } from '@/ui/keyboard/useHomeBarRoom';
import { CHAT_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { ModalLayer } from '@/ui/overlay/ModalLayer';
import { SHEET_HANDLE_SIZE } from '@/ui/sheets/sheetGeometry';
import { ComposerField } from './ComposerField';
import type { ComposerProps } from './composerTypes';
import { focusAtEnd } from './fieldBehavior';
import { resolveSendActions } from './resolveSendActions';
import { SwipeHandle } from './SwipeHandle';

const MIN_FIELD_HEIGHT = 100;
const MAX_SHARE_OF_WINDOW = 0.45;
const SLIDE = { toValue: 0, duration: 200, useNativeDriver: false };

type EditorProps = ComposerProps & { onClose: () => void };
type Props = EditorProps & { visible: boolean };

/** The editor for long texts. It closes after a send, and when no text is left. */
export function ComposerFullscreenModal({ visible, ...editor }: Props) {
  const { value, onClose } = editor;
  const isBlank = value.trim() === '';
  useEffect(() => {
    if (visible && isBlank) onClose();
  }, [visible, isBlank, onClose]);

  return (
    <ModalLayer visible={visible} onRequestClose={onClose}>
      <Editor {...editor} />
    </ModalLayer>
  );
}

function Editor({ onClose, ...composer }: EditorProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const homeBarRoom = useHomeBarRoom();
  const isWide = useIsWideLayout();
  const maxFieldHeight = Math.round(useWindowDimensions().height * MAX_SHARE_OF_WINDOW);
  const field = useRef<TextFieldHandle>(null);
  const [offset] = useState(() => new Animated.Value(maxFieldHeight));

  useEffect(() => {
    Animated.timing(offset, SLIDE).start();
    const frame = requestAnimationFrame(() => focusAtEnd(field.current));
    return () => cancelAnimationFrame(frame);
  }, [offset]);

  const thenClose = (action: () => void) => () => {
    action();
    onClose();
  };
  const { canSend, send, onRightPress } = resolveSendActions({ ...composer, onSend: thenClose(composer.onSend) });

  return (
    <>
      <Backdrop
        accessibilityLabel={t('common.chat.composer.closeEditorBackdrop')}
        onPress={onClose}
        style={{ backgroundColor: colors.overlay }}
      />
      <KeyboardAvoidingView style={[styles.layer, { paddingTop: top }]}>
        <Animated.View
          role="dialog"
          aria-label={t('common.chat.composer.editor')}
          onAccessibilityEscape={onClose}
          style={[
            styles.sheet,
            isWide && styles.wideSheet,
            { backgroundColor: colors.input.background, paddingBottom: homeBarRoom + spacing.md },
            { transform: [{ translateY: offset }] },
          ]}
        >
          <SwipeHandle accessibilityLabel={t('common.chat.composer.closeEditor')} direction="down" onTrigger={onClose}>
            <View style={[styles.bar, { backgroundColor: colors.borderStrong }]} />
          </SwipeHandle>
          <ComposerField
            field={field}
            value={composer.value}
            placeholder={composer.placeholder}
            disabled={composer.disabled}
            minHeight={Math.min(MIN_FIELD_HEIGHT, maxFieldHeight / 3)}
            maxHeight={maxFieldHeight}
            onChangeText={composer.onChangeText}
            onSubmit={send}
          />
          {/* On a device the sheets that these buttons open would come up underneath the editor. */}
          <ComposerToolbar
            {...composer}
            canSend={canSend}
            onRightPress={onRightPress}
            onSettingsPress={thenClose(composer.onSettingsPress)}
            onModelPress={thenClose(composer.onModelPress)}
            onConversationSettingsPress={thenClose(composer.onConversationSettingsPress)}
            onToolsPress={composer.onToolsPress && thenClose(composer.onToolsPress)}
          />
        </Animated.View>
      </KeyboardAvoidingView>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  sheet: {
    width: '100%',
    flexShrink: 1,
    // Above a high keyboard the text leaves the window, and not the buttons.
    justifyContent: 'flex-end',
    alignSelf: 'center',
    paddingHorizontal: spacing.md,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
  },
  wideSheet: { maxWidth: CHAT_CONTENT_MAX_WIDTH },
  bar: { ...SHEET_HANDLE_SIZE, borderRadius: radius.pill },
});
