import { useEffect } from 'react';
import {
  applyImageProviderChange,
  imageCountOptions,
  repairImageProvider,
  resolveImageProviderCapabilities,
  type ImageStudioForm,
} from '@/core/media/forms/imageForm';
import type { MediaProviderOption } from '@/core/media/forms/providerOptions';
import { finiteNumber } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { LoadedView, type Loaded } from '@/ui/feedback/LoadedView';
import { TextField } from '@/ui/inputs/TextField';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { AdvancedSection } from './AdvancedSection';
import { ModelStrip, modelStripHeight } from './ModelStrip';
import { OptionChips } from './OptionChips';
import type { FormState } from './useStudioForms';

type Props = FormState<ImageStudioForm> & { providers: Loaded<MediaProviderOption[]> };

export function ImageFields({ form, setForm, edit, providers }: Props) {
  const { t } = useTranslation();
  const { data } = providers;
  useEffect(() => {
    if (data) setForm((form) => repairImageProvider(form, data));
  }, [data, setForm]);

  const listed = (id: string) => data?.find((provider) => provider.id === id);
  const offer = resolveImageProviderCapabilities(form.provider, listed(form.provider));
  const toModel = (provider: MediaProviderOption) => {
    const { id, name, available } = resolveImageProviderCapabilities(provider.id, provider);
    return {
      value: id,
      label: name,
      disabled: !available,
      detail: available ? undefined : t('common.mediaStudio.providerUnavailable'),
    };
  };

  return (
    <>
      <LoadedView
        query={providers}
        empty={<SettingsFootnote>{t('common.mediaStudio.noImageModels')}</SettingsFootnote>}
        fallbackError={t('common.mediaStudio.errors.imageModelsFailed')}
        room={modelStripHeight()}
      >
        {(options) => (
          <ModelStrip
            models={options.map(toModel)}
            selected={form.provider}
            onSelect={(id) => setForm(applyImageProviderChange(form, id, listed(id)))}
          />
        )}
      </LoadedView>
      <OptionChips
        label={t('common.mediaStudio.fields.size')}
        options={offer.sizes}
        selected={form.size}
        onSelect={(size) => edit({ size })}
      />
      <OptionChips
        label={t('common.mediaStudio.fields.quality')}
        options={offer.qualities}
        selected={form.quality}
        onSelect={(quality) => edit({ quality })}
      />
      {offer.maxImages > 1 && (
        <OptionChips
          label={t('common.mediaStudio.fields.numImages')}
          options={imageCountOptions(offer.maxImages)}
          selected={String(form.numImages)}
          onSelect={(count) => edit({ numImages: Number(count) })}
        />
      )}
      {(offer.supportsNegativePrompt || offer.supportsSeed) && (
        <AdvancedSection isInUse={form.negativePrompt !== '' || form.seed !== undefined}>
          {offer.supportsNegativePrompt && (
            <TextField
              label={t('common.mediaStudio.fields.negativePrompt')}
              placeholder={t('common.mediaStudio.fields.negativePromptPlaceholder')}
              value={form.negativePrompt}
              onChangeText={(negativePrompt) => edit({ negativePrompt })}
            />
          )}
          {offer.supportsSeed && (
            <TextField
              label={t('common.mediaStudio.fields.seed')}
              placeholder={t('common.mediaStudio.fields.seedPlaceholder')}
              keyboardType="number-pad"
              value={String(form.seed ?? '')}
              onChangeText={(text) => edit({ seed: finiteNumber(Number.parseInt(text, 10)) })}
            />
          )}
        </AdvancedSection>
      )}
    </>
  );
}
