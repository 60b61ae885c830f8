import { SUNO_MODELS } from '@/core/media/catalogs/musicModels';
import type { UnknownRecord } from '@/core/values/narrow';
import { readPrompts, withoutUndefined, type StudioPromptInput } from './promptInput';

export const DEFAULT_MUSIC_MODEL = 'suno_v5';

const TITLE_FROM_LYRICS_LENGTH = 80;

export type MusicStudioForm = {
  model: string;
  /** The user writes style, title and lyrics in place of a description. */
  customMode: boolean;
  style: string;
  title: string;
  lyrics: string;
  instrumental: boolean;
  vocalGender: 'neutral' | 'female' | 'male';
};

export function musicModelOptions() {
  return SUNO_MODELS.map(({ id, name, maxDuration, capabilities }) => ({
    value: id,
    label: name,
    maxDuration,
    capabilities,
  }));
}

export function defaultMusicForm(model = DEFAULT_MUSIC_MODEL): MusicStudioForm {
  return { model, customMode: false, style: '', title: '', lyrics: '', instrumental: false, vocalGender: 'neutral' };
}

export function musicFormVisibleFields({ customMode, instrumental }: MusicStudioForm) {
  const isSung = customMode && !instrumental;
  return { showLyrics: isSung, showStyle: customMode, showTitle: customMode, showVocalGender: isSung };
}

export function buildMusicRunBody(form: MusicStudioForm, input: StudioPromptInput): UnknownRecord {
  const { model, customMode, instrumental, vocalGender } = form;
  const { typed, enhanced, effective } = readPrompts(input);
  const simple = {
    model,
    prompt: effective,
    customMode,
    instrumental,
    privacyMode: input.privacyMode,
    user_prompt: typed,
  };
  if (!customMode) return withoutUndefined({ ...simple, enhanced_prompt: enhanced });

  const style = form.style.trim();
  const lyrics = form.lyrics.trim();
  const derivedTitle = style || (instrumental ? 'Instrumental' : lyrics.slice(0, TITLE_FROM_LYRICS_LENGTH));
  return withoutUndefined({
    ...simple,
    prompt: (instrumental ? style : lyrics) || effective,
    user_prompt: style || effective,
    style: style || 'Pop',
    title: form.title.trim() || derivedTitle || 'Untitled Track',
    vocalGender: instrumental || vocalGender === 'neutral' ? undefined : vocalGender,
  });
}
