import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  getAppLanguageLabel,
  getAppLanguageOptionsForSupported,
  supportedAppLocaleCodes,
  type AppLocaleCode,
} from '@/i18n/appLanguages';
import { setStoredAppLanguage } from '@/i18n/storedAppLanguage';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes, legibleTextColors, selectedLanguageTint } from '@/theme/authEntryDetails';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCheck, IconWorld } from '@/ui/icons';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { ModalLayer } from '@/ui/overlay/ModalLayer';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const OPTIONS = getAppLanguageOptionsForSupported(supportedAppLocaleCodes);

/** Switches the device's language. The account's own preference is not touched: nobody is signed in yet. */
export function LanguageSelector({ langColor }: { langColor: string }) {
  const { t, language, i18n } = useTranslation();
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const label = getAppLanguageLabel(language);
  const title = t('common.mobileAuth.entry.language');
  const place = { top: insets.top + spacing.sm, right: Math.max(spacing.lg, insets.right) };

  async function choose(code: AppLocaleCode) {
    await i18n.changeLanguage(code);
    await setStoredAppLanguage(code);
    close();
  }

  return (
    <>
      <Pressable
        role="button"
        aria-label={`${title}: ${label}`}
        aria-expanded={isOpen}
        onPress={() => setIsOpen(true)}
        style={styles.trigger}
      >
        <AppText color={langColor} style={styles.triggerLabel}>
          {label}
        </AppText>
        <IconWorld size={18} color={langColor} />
      </Pressable>
      <ModalLayer visible={isOpen} onRequestClose={close}>
        <Backdrop accessibilityLabel={t('common.ui.closeMenu')} onPress={close} style={styles.backdrop} />
        <View
          role="dialog"
          aria-label={title}
          tabIndex={-1}
          style={[styles.panel, place, { backgroundColor: colors.card, borderColor: colors.border }]}
        >
          <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
            {OPTIONS.map((option, index) => (
              <LanguageRow
                key={option.code}
                option={option}
                isFirst={index === 0}
                selected={option.code === language}
                onPress={() => void choose(option.code)}
              />
            ))}
          </ScrollView>
        </View>
      </ModalLayer>
    </>
  );
}

type RowProps = { option: (typeof OPTIONS)[number]; isFirst: boolean; selected: boolean; onPress: () => void };

function LanguageRow({ option: { nativeLabel, englishLabel }, isFirst, selected, onPress }: RowProps) {
  const theme = useTheme();
  const { colors } = theme;
  const selectedColor = selected ? legibleTextColors(theme).primary : undefined;
  return (
    <Pressable
      role="button"
      aria-label={`${nativeLabel}, ${englishLabel}`}
      // A browser allows no selected state on a button.
      aria-current={selected}
      accessibilityState={{ selected }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        !isFirst && { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
        selected && { backgroundColor: selectedLanguageTint(theme) },
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.rowTexts}>
        <AppText color={selectedColor} style={styles.nativeLabel}>
          {nativeLabel}
        </AppText>
        <AppText variant="caption" color={selectedColor ?? colors.textMuted}>
          {englishLabel}
        </AppText>
      </View>
      {selected && <IconCheck size={22} color={colors.primary} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  trigger: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  triggerLabel: { fontSize: authFontSizes.subtitle, fontWeight: '600' },
  backdrop: { backgroundColor: fixedColors.modalBackdrop },
  panel: {
    position: 'absolute',
    width: 260,
    maxHeight: '55%',
    overflow: 'hidden',
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    // The panel would cut off a focus ring outside the row.
    outlineOffset: -3,
  },
  rowTexts: { flex: 1, gap: 2 },
  nativeLabel: { fontSize: authFontSizes.option, fontWeight: '700' },
  pressed: { opacity: 0.88 },
});
