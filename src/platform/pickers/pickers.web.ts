import type { PickedFile, Pickers } from './pickers';

type Choice = { accept?: string; multiple?: boolean; capture?: string };

/** Opens the browser's file dialog, which it allows only shortly after a click or a key. */
function chooseFiles(choice: Choice): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true }, choice);
  // Some browsers report nothing for an input that is not in the page.
  document.body.append(input);
  return new Promise((resolve) => {
    const finish = () => {
      input.remove();
      resolve(Array.from(input.files ?? []));
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    input.click();
  });
}

function toPickedFile(file: File): PickedFile {
  return { uri: URL.createObjectURL(file), name: file.name, mimeType: file.type || undefined, size: file.size };
}

function readBase64(file: File): Promise<string | undefined> {
  const reader = new FileReader();
  return new Promise((resolve) => {
    reader.addEventListener('loadend', () =>
      resolve(typeof reader.result === 'string' ? reader.result.split(',')[1] : undefined),
    );
    reader.readAsDataURL(file);
  });
}

// Images are handed on as they are, whatever the quality asked for.
export const pickers: Pickers = {
  // A browser needs no permission: its file dialog asks the user.
  requestCameraPermission: async () => true,
  requestPhotoLibraryPermission: async () => true,

  // Without a camera that the page may open, the browser offers its images.
  takePhoto: async () => (await chooseFiles({ accept: 'image/*', capture: 'environment' })).map(toPickedFile),

  pickPhotos: async () => (await chooseFiles({ accept: 'image/*', multiple: true })).map(toPickedFile),

  async pickPhotoData() {
    const [file] = await chooseFiles({ accept: 'image/*' });
    return file && { name: file.name, mimeType: file.type || undefined, base64: await readBase64(file) };
  },

  pickDocuments: async () => (await chooseFiles({ multiple: true })).map(toPickedFile),

  async appendToForm(form, field, { uri, name, type }) {
    const bytes = await (await fetch(uri)).blob();
    form.append(field, new File([bytes], name, { type }));
  },
};
