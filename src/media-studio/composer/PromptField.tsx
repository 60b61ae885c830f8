import { StyleSheet, View } from 'react-native';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconX } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { AppText } from '@/ui/text/AppText';

const discardEnhancedPrompt = () => useAppStore.getState().setEnhancedMediaPrompt('');

function changePrompt(text: string): void {
  useAppStore.getState().setMediaPrompt(text);
  discardEnhancedPrompt();
}

/** The typed prompt, and below it the enhanced one while there is one. */
export function PromptField({ type }: { type: MediaRunType }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const prompt = useAppStore((store) => store.mediaPrompt);
  const enhanced = useAppStore((store) => store.enhancedMediaPrompt);
  return (
    <>
      <TextField
        multiline
        placeholder={t(`common.mediaStudio.promptPlaceholder.${type}`)}
        value={prompt}
        onChangeText={changePrompt}
        fieldStyle={styles.prompt}
      />
      {enhanced !== '' && (
        <View style={[styles.enhanced, { backgroundColor: colors.accentSoft }]}>
          <View style={styles.heading}>
            <AppText variant="caption" color={colors.accent} style={styles.caption}>
              {t('common.mediaStudio.enhancedPrompt')}
            </AppText>
            <IconButton
              icon={IconX}
              size={28}
              iconSize={16}
              accessibilityLabel={t('common.mediaStudio.discardEnhanced')}
              onPress={discardEnhancedPrompt}
            />
          </View>
          <AppText selectable>{enhanced}</AppText>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  prompt: { minHeight: 96 },
  enhanced: { padding: spacing.md, paddingTop: spacing.xs, borderRadius: radius.md },
  heading: { zIndex: 1, flexDirection: 'row', alignItems: 'center', marginRight: -spacing.sm },
  caption: { flex: 1, fontWeight: '700', textTransform: 'uppercase' },
});
