import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { useTranslation } from '@/i18n/useTranslation';
import { opacity } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconMessageCircleFilled, IconPlus } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';

const SIZE = 48;

export function NewChatButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const { brand } = useTheme().colors;
  // Each button needs its own id: a browser doesn't paint a gradient that is defined on a hidden screen.
  const gradientId = `newChatGradient-${useId().replace(/\W/g, '')}`;

  return (
    <Pressable
      role="button"
      aria-label={t('common.mobileNav.newChat')}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Svg width={SIZE} height={SIZE}>
        <Defs>
          <LinearGradient id={gradientId} x1="0" y1="0" x2="1" y2="1">
            <Stop offset="0" stopColor={brand.gradientStart} />
            <Stop offset="1" stopColor={brand.gradientEnd} />
          </LinearGradient>
        </Defs>
        <Rect width={SIZE} height={SIZE} rx={SIZE / 2} fill={`url(#${gradientId})`} />
      </Svg>
      <View style={[StyleSheet.absoluteFill, styles.centred]}>
        <IconMessageCircleFilled size={28} color={brand.onBrand} />
      </View>
      <View style={[StyleSheet.absoluteFill, styles.centred]}>
        <IconPlus size={16} color={brand.gradientStart} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
  centred: { alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: opacity.pressed },
});
