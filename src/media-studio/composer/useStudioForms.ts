import { useState, type Dispatch, type SetStateAction } from 'react';
import { DEFAULT_IMAGE_PROVIDER, defaultImageForm } from '@/core/media/forms/imageForm';
import { defaultVideoForm } from '@/core/media/forms/videoForm';
import { useSongForm } from './useSongForm';

export type FormState<Form> = {
  form: Form;
  setForm: Dispatch<SetStateAction<Form>>;
  edit: (fields: Partial<Form>) => void;
};

function useForm<Form>(create: () => Form): FormState<Form> {
  const [form, setForm] = useState(create);
  // An edit may come late, as a frame does after its upload, so it applies to the form as it is by then.
  return { form, setForm, edit: (fields) => setForm((held) => ({ ...held, ...fields })) };
}

export type StudioForms = ReturnType<typeof useStudioForms>;

/** Each media type keeps its form while the user is on another tab. */
export function useStudioForms() {
  return {
    image: useForm(() => defaultImageForm(DEFAULT_IMAGE_PROVIDER)),
    music: useSongForm(),
    video: useForm(defaultVideoForm),
  };
}
