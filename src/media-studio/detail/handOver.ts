// The two ways in which an item leaves the app: as a file, and as a public link.
import { getBaseUrl } from '@/api/client/baseUrl';
import { mediaShareApi } from '@/api/media/storageClients';
import { buildMediaShareUrl, buildShareMessage } from '@/core/media/library/shareTexts';
import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { translate } from '@/i18n/translate';
import { shareMediaFile } from '@/media/shareMediaFile';
import { logWarning } from '@/platform/log';
import { share } from '@/platform/share/share';

export async function saveItem(type: MediaRunType, id: string, title: string): Promise<void> {
  const dialogTitle = translate('common.mediaStudio.detail.save');
  const wasOffered = await shareMediaFile(type, id, mediaItemStreamPath(type, id), { title, dialogTitle });
  if (!wasOffered) throw new Error(translate('common.mediaStudio.detail.saveUnavailable'));
}

/** Makes a public link and opens the share sheet. Returns the link when no sheet took it, for the caller to show. */
export async function shareItem(
  type: MediaRunType,
  id: string,
  title: string | undefined,
): Promise<string | undefined> {
  const { short_id } = await mediaShareApi.createMediaShare({ media_type: type, media_id: id, title });
  const link = buildMediaShareUrl(short_id, await getBaseUrl(), logWarning);
  if (!share.canShareText()) return link;
  // A browser refuses its sheet when the request took so long that the tap no longer counts.
  return share.shareText({ message: buildShareMessage(link, title) }).then(
    () => undefined,
    () => link,
  );
}
