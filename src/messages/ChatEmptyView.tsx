import { router } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useUserProfile } from '@/auth/useUserProfile';
import { PROMPT_TEMPLATES } from '@/core/message-list/promptTemplates';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { fixedColors } from '@/theme/fixedColors';
import { fontSizes, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { SvgBrimoraLogoDark, SvgBrimoraLogoLight } from '@/ui/artwork/brimoraLogo';
import { IconBulb, IconCode, IconMusic, IconPencil, IconPhoto, IconVideo, type IconComponent } from '@/ui/icons';
import { chatColumn } from '@/ui/layout/chatColumn';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

const NO_BREAK_SPACE = '\u00A0';

const EMPTY_CHAT_PRESETS = [
  { labelKey: 'creativeWriting', icon: IconPencil, promptKey: 'creative' },
  { labelKey: 'explainAConcept', icon: IconBulb, promptKey: 'explain' },
  { labelKey: 'helpMeWriteCode', icon: IconCode, promptKey: 'code' },
  { labelKey: 'createAnImage', icon: IconPhoto, mediaType: 'images' },
  { labelKey: 'generateAVideo', icon: IconVideo, mediaType: 'videos' },
  { labelKey: 'composeASong', icon: IconMusic, mediaType: 'music' },
] as const;

/** What a conversation without messages shows. */
export function ChatEmptyView({ onSelectPrompt }: { onSelectPrompt: (text: string) => void }) {
  const { t } = useTranslation('initialChat');
  const { t: common } = useTranslation();
  const { colors, isDark } = useTheme();
  const { firstName, isLoading } = useUserProfile();
  const Logo = isDark ? SvgBrimoraLogoDark : SvgBrimoraLogoLight;

  function choose(preset: (typeof EMPTY_CHAT_PRESETS)[number]) {
    if ('promptKey' in preset) return onSelectPrompt(PROMPT_TEMPLATES[preset.promptKey]);
    useAppStore.getState().setActiveMediaType(preset.mediaType);
    router.push('/(tabs)/studio');
  }

  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      <View accessible role="img" aria-label={common('common.chat.messages.logo')}>
        <Logo width={80} height={64} />
      </View>
      {/* The greeting's line is held while the name is read, or the presets would move under a finger. */}
      {(isLoading || firstName !== '') && (
        <AppText variant="title" color={colors.textMuted}>
          {isLoading ? NO_BREAK_SPACE : t('greeting', { firstName })}
        </AppText>
      )}
      <AppText variant="title" role="heading" aria-level={2} color={colors.textStrong} style={styles.heading}>
        {t('howCanIAssist')}
      </AppText>
      <View style={styles.presets}>
        {EMPTY_CHAT_PRESETS.map((preset) => (
          <PresetPill
            key={preset.labelKey}
            icon={preset.icon}
            label={t(`presets.${preset.labelKey}`)}
            onPress={() => choose(preset)}
          />
        ))}
      </View>
    </ScrollView>
  );
}

function PresetPill({ icon: Icon, label, onPress }: { icon: IconComponent; label: string; onPress: () => void }) {
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      {...hoverHandlers}
      style={({ pressed }) => [
        styles.pill,
        { borderColor: colors.border, backgroundColor: hovered || pressed ? fixedColors.hoverWash : colors.card },
      ]}
    >
      <Icon size={16} color={colors.iconMuted} />
      <AppText style={styles.label}>{label}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  content: {
    ...chatColumn,
    alignItems: 'flex-start',
    gap: spacing.md,
    paddingTop: spacing.xl,
    paddingBottom: spacing.md,
    paddingHorizontal: spacing.lg,
  },
  heading: { fontSize: fontSizes.largeTitle, fontWeight: '800' },
  presets: { maxWidth: '100%', alignItems: 'flex-start', gap: 10, marginTop: spacing.xs },
  label: { flexShrink: 1 },
  pill: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
});
