import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';
import { SCROLL_TO_BOTTOM_BUTTON_GAP, SCROLL_TO_BOTTOM_BUTTON_SIZE } from '@/core/message-list/scrollRules';
import { useTranslation } from '@/i18n/useTranslation';
import { shadows } from '@/theme/fixedColors';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconArrowDown } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';

const FADE_MS = 120;

type Props = {
  /** From the bottom of the parent to the bottom of the button. */
  bottomOffset?: number;
  visible: boolean;
  onPress: () => void;
};

export function ScrollToBottomButton({ bottomOffset = SCROLL_TO_BOTTOM_BUTTON_GAP, visible, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [opacity] = useState(() => new Animated.Value(visible ? 1 : 0));

  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const fade = Animated.timing(opacity, { toValue: visible ? 1 : 0, duration: FADE_MS, useNativeDriver });
    fade.start();
    return () => fade.stop();
  }, [opacity, visible]);

  return (
    <Animated.View
      aria-hidden={!visible}
      style={[styles.strip, visible ? styles.buttonTakesTouches : styles.noTouches, { bottom: bottomOffset, opacity }]}
    >
      <Pressable
        role="button"
        aria-label={t('common.chat.scrollToBottom')}
        disabled={!visible}
        onPress={() => onPress()}
        style={[
          styles.button,
          !visible && styles.noTouches,
          { backgroundColor: colors.card, borderColor: colors.borderStrong },
        ]}
      >
        <IconArrowDown size={22} color={colors.icon} />
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  strip: { position: 'absolute', left: 0, right: 0, zIndex: 1, alignItems: 'center' },
  buttonTakesTouches: { pointerEvents: 'box-none' },
  noTouches: { pointerEvents: 'none' },
  button: {
    width: SCROLL_TO_BOTTOM_BUTTON_SIZE,
    height: SCROLL_TO_BOTTOM_BUTTON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.roundButton,
  },
});
