import { StyleSheet, View } from 'react-native';
import { applyVideoModelChange, type VideoStudioForm } from '@/core/media/forms/videoForm';
import { videoModelOptions, videoModelParams } from '@/core/media/forms/videoModelParams';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AdvancedSection } from './AdvancedSection';
import { FrameButton, type FramePicker } from './FrameButton';
import { ModelStrip } from './ModelStrip';
import { OptionChips } from './OptionChips';
import { StudioToggleRow } from './StudioToggleRow';
import { useMediaConstraints } from './useMediaConstraints';
import type { FormState } from './useStudioForms';

const MODELS = videoModelOptions().map(({ provider, ...option }) => ({ ...option, detail: provider }));

type Props = FormState<VideoStudioForm> & { startFrame: FramePicker; endFrame: FramePicker };

export function VideoFields({ form, setForm, edit, startFrame, endFrame }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { durations, resolutions, aspectRatios, qualityModes, soundSupport, frameImages } = videoModelParams(
    form.model,
  );
  // What the form calls resolution is "quality" in the constraint tables.
  const { getDisabledReason } = useMediaConstraints('video', {
    model: form.model,
    duration: form.duration,
    quality: form.resolution,
    aspectRatio: form.aspectRatio,
  });

  return (
    <>
      <ModelStrip
        models={MODELS}
        selected={form.model}
        onSelect={(model) => setForm(applyVideoModelChange(form, model))}
      />
      <OptionChips
        label={t('common.mediaStudio.fields.duration')}
        options={durations}
        selected={form.duration}
        onSelect={(duration) => edit({ duration })}
        disabledReason={(value) => getDisabledReason('duration', Number(value))}
      />
      <OptionChips
        label={t('common.mediaStudio.fields.resolution')}
        options={resolutions}
        selected={form.resolution}
        onSelect={(resolution) => edit({ resolution })}
        disabledReason={(value) => getDisabledReason('quality', value)}
      />
      <OptionChips
        label={t('common.mediaStudio.fields.aspectRatio')}
        options={aspectRatios}
        selected={form.aspectRatio}
        onSelect={(aspectRatio) => edit({ aspectRatio })}
      />
      <OptionChips
        label={t('common.mediaStudio.fields.qualityMode')}
        options={qualityModes}
        selected={form.qualityMode}
        onSelect={(qualityMode) => edit({ qualityMode })}
      />
      {(soundSupport !== 'none' || frameImages !== 'none') && (
        <AdvancedSection isInUse={form.sound || Boolean(form.startImageUrl ?? form.endImageUrl)}>
          {soundSupport !== 'none' && (
            <StudioToggleRow
              label={t('common.mediaStudio.fields.sound')}
              value={form.sound}
              onValueChange={(sound) => edit({ sound })}
            />
          )}
          {frameImages !== 'none' && (
            <View style={styles.frames}>
              <FrameButton
                name="startImage"
                isSet={Boolean(form.startImageUrl)}
                picker={startFrame}
                onClear={() => edit({ startImageUrl: undefined })}
              />
              {frameImages === 'start-end' && (
                <FrameButton
                  name="endImage"
                  isSet={Boolean(form.endImageUrl)}
                  picker={endFrame}
                  onClear={() => edit({ endImageUrl: undefined })}
                />
              )}
              <AppText variant="caption" color={colors.textMuted} style={styles.help}>
                {t('common.mediaStudio.fields.frameHelp')}
              </AppText>
            </View>
          )}
        </AdvancedSection>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  frames: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  help: { width: '100%' },
});
