import { apiRequest } from '@/api/client/apiRequest';
import { LONG_WORK_LIMIT_MS } from '@/api/client/idleTimeout';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { pickers } from '@/platform/pickers/pickers';

const FOLDER = 'media-studio';
const JSON_TYPE = 'application/json';

/** The portal wants the JSON as the one file part of a form, and a phone's form takes files only from its disk. */
async function postAsFilePart(json: string): Promise<unknown> {
  const name = `frame-upload-${Date.now()}.json`;
  const uri = cacheFiles.write(FOLDER, name, json, JSON_TYPE);
  try {
    const body = new FormData();
    await pickers.appendToForm(body, 'requestBody', { uri, name: 'request-body.json', type: JSON_TYPE });
    return await apiRequest('/api/video/upload-image', { method: 'POST', body, limitMs: LONG_WORK_LIMIT_MS });
  } finally {
    cacheFiles.remove(FOLDER, name);
  }
}

/** Lets the user pick a photo and uploads it. Returns its address, or nothing when the user cancels. */
export async function uploadVideoFrameImage(): Promise<string | undefined> {
  if (!(await pickers.requestPhotoLibraryPermission()))
    throw new Error(translate('common.mediaStudio.errors.photoPermission'));
  const photo = await pickers.pickPhotoData({ quality: 0.8 });
  if (!photo) return undefined;
  if (!photo.base64) throw new Error(translate('common.mediaStudio.errors.frameUnreadable'));

  const mimeType = photo.mimeType || 'image/jpeg';
  const fileName = photo.name || `frame.${mimeType === 'image/png' ? 'png' : 'jpg'}`;
  const answer = asRecord(
    await postAsFilePart(JSON.stringify({ base64Data: `data:${mimeType};base64,${photo.base64}`, fileName })),
  );
  const address = answer?.success === true && nonBlankText(answer.downloadUrl);
  if (!address) throw new Error(nonBlankText(answer?.error) ?? translate('common.mediaStudio.errors.frameRefused'));
  return address;
}
