import { useQuery } from '@tanstack/react-query';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { fetchMediaProviders } from '@/api/media/runs';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { spacing } from '@/theme/scales';
import { OutlineButton } from '@/ui/buttons/OutlineButton';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { IconSparkles } from '@/ui/icons';
import { Card } from '@/ui/layout/Card';
import { ScrolledIntoView } from '@/ui/layout/ScrolledIntoView';
import { useFontScale } from '@/ui/text/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import { ImageFields } from './ImageFields';
import { MusicFields } from './MusicFields';
import { OptionChips } from './OptionChips';
import { PromptField } from './PromptField';
import { useComposerActions } from './useComposerActions';
import { usePrivacyMode } from './usePrivacyMode';
import { useStudioForms } from './useStudioForms';
import { VideoFields } from './VideoFields';

const PROVIDERS_FRESH_MS = 300_000;

/** The window's width, at the usual text size, from which Enhance and Generate fit side by side. */
const SIDE_BY_SIDE_WIDTH = 320;

type Props = { type: MediaRunType; onCreated: (runId?: string) => void };

/** Sets up and starts one run. Everything stays as it is after a start, so the same run can be started again. */
export function StudioComposer({ type, onCreated }: Props) {
  const { t } = useTranslation();
  const forms = useStudioForms();
  const providers = useQuery({
    queryKey: queryKeys.mediaProviders(type),
    queryFn: () => fetchMediaProviders(type),
    staleTime: PROVIDERS_FRESH_MS,
    // Only the form for images shows the providers.
    notifyOnChangeProps: type === 'image' ? undefined : [],
  });
  const hasPrompt = useAppStore((store) => store.mediaPrompt.trim() !== '');
  const privacyMode = usePrivacyMode();
  const { error, enhancing, starting, hasStarted, ...framePickers } = useComposerActions(type, forms, onCreated);
  const fontScale = Math.min(useFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  // Wrapping instead would make the buttons jump whenever a label changes.
  const isCramped = useWindowDimensions().width < SIDE_BY_SIDE_WIDTH * fontScale;
  const canGenerate = hasPrompt || (type === 'music' && forms.music.form.customMode);
  // A video that starts before its frame is uploaded would be made, and paid for, without that frame.
  const isUploading = type === 'video' && (framePickers.startFrame.busy || framePickers.endFrame.busy);
  const startLabel = starting.busy ? 'generating' : hasStarted ? 'started' : 'generate';

  return (
    <Card>
      {type === 'image' && <ImageFields {...forms.image} providers={providers} />}
      {type === 'music' && <MusicFields {...forms.music} />}
      {type === 'video' && <VideoFields {...forms.video} {...framePickers} />}
      <PromptField type={type} />
      <OptionChips
        label={t('common.mediaStudio.privacy.label')}
        options={[
          { value: 'quality-optimized', label: t('common.mediaStudio.privacy.quality') },
          { value: 'privacy-first', label: t('common.mediaStudio.privacy.privacyFirst') },
        ]}
        {...privacyMode}
      />
      <View style={isCramped ? styles.stackedActions : styles.actions}>
        <OutlineButton
          icon={IconSparkles}
          label={t(enhancing.busy ? 'common.mediaStudio.enhancing' : 'common.mediaStudio.enhance')}
          accessibilityLabel={t('common.mediaStudio.enhance')}
          busy={enhancing.busy}
          disabled={!hasPrompt}
          onPress={enhancing.run}
          style={styles.enhance}
        />
        <PrimaryButton
          accessibilityLabel={t('common.mediaStudio.generate')}
          loading={starting.busy}
          disabled={!canGenerate || isUploading}
          onPress={starting.run}
          style={!isCramped && styles.generate}
        >
          {isUploading ? t('common.mediaStudio.fields.frameUploading') : t(`common.mediaStudio.${startLabel}`)}
        </PrimaryButton>
      </View>
      {error && (
        <ScrolledIntoView key={error}>
          <InlineError message={error} />
        </ScrolledIntoView>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: spacing.sm },
  stackedActions: { gap: spacing.sm },
  enhance: { justifyContent: 'center' },
  generate: { flex: 1, minWidth: 110 },
});
