import { musicFormVisibleFields, musicModelOptions, type MusicStudioForm } from '@/core/media/forms/musicForm';
import { useTranslation } from '@/i18n/useTranslation';
import { TextField } from '@/ui/inputs/TextField';
import { ModelStrip } from './ModelStrip';
import { OptionChips } from './OptionChips';
import { StudioToggleRow } from './StudioToggleRow';
import type { FormState } from './useStudioForms';

const MODELS = musicModelOptions();

export function MusicFields({ form, edit }: Pick<FormState<MusicStudioForm>, 'form' | 'edit'>) {
  const { t } = useTranslation();
  const { showStyle, showTitle, showLyrics, showVocalGender } = musicFormVisibleFields(form);
  return (
    <>
      <ModelStrip models={MODELS} selected={form.model} onSelect={(model) => edit({ model })} />
      <StudioToggleRow
        label={t('common.mediaStudio.fields.customMode')}
        value={form.customMode}
        onValueChange={(customMode) => edit({ customMode })}
      />
      <StudioToggleRow
        label={t('common.mediaStudio.fields.instrumental')}
        value={form.instrumental}
        onValueChange={(instrumental) => edit({ instrumental })}
      />
      {showStyle && (
        <TextField
          label={t('common.mediaStudio.fields.style')}
          placeholder={t('common.mediaStudio.fields.stylePlaceholder')}
          value={form.style}
          onChangeText={(style) => edit({ style })}
        />
      )}
      {showTitle && (
        <TextField
          label={t('common.mediaStudio.fields.songTitle')}
          placeholder={t('common.mediaStudio.fields.songTitlePlaceholder')}
          value={form.title}
          onChangeText={(title) => edit({ title })}
        />
      )}
      {showLyrics && (
        <TextField
          multiline
          label={t('common.mediaStudio.fields.lyrics')}
          placeholder={t('common.mediaStudio.fields.lyricsPlaceholder')}
          value={form.lyrics}
          onChangeText={(lyrics) => edit({ lyrics })}
        />
      )}
      {showVocalGender && (
        <OptionChips
          label={t('common.mediaStudio.fields.vocalGender')}
          options={[
            { value: 'neutral', label: t('common.mediaStudio.fields.vocalNeutral') },
            { value: 'female', label: t('common.mediaStudio.fields.vocalFemale') },
            { value: 'male', label: t('common.mediaStudio.fields.vocalMale') },
          ]}
          selected={form.vocalGender}
          onSelect={(vocalGender) => edit({ vocalGender })}
        />
      )}
    </>
  );
}
