import { defaultMusicForm, musicModelOptions, type MusicStudioForm } from '@/core/media/forms/musicForm';
import { asText } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createPersistedForms } from '@/state/forms/createPersistedForms';

const NAME = 'song';
const EMPTY = defaultMusicForm();

const forms = createPersistedForms<MusicStudioForm>({
  prefix: deviceKeyPrefixes.songForm,
  read: ({ model, customMode, style, title, lyrics, instrumental, vocalGender }) => ({
    model: musicModelOptions().find(({ value }) => value === model)?.value ?? EMPTY.model,
    customMode: customMode === true,
    style: asText(style) ?? '',
    title: asText(title) ?? '',
    lyrics: asText(lyrics) ?? '',
    instrumental: instrumental === true,
    vocalGender: vocalGender === 'female' || vocalGender === 'male' ? vocalGender : 'neutral',
  }),
  isWorthKeeping: ({ style, title, lyrics }) => style + title + lyrics !== '',
});

/** The fields of a song. The device keeps them until the last text is deleted. */
export function useSongForm() {
  const form = forms.useForms().get(NAME) ?? EMPTY;
  const edit = (fields: Partial<MusicStudioForm>) => forms.change(NAME, { ...(forms.get(NAME) ?? EMPTY), ...fields });
  return { form, edit };
}
