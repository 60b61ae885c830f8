import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { resolveShareTitle } from '@/core/media/library/shareTexts';
import { mediaItemStreamPath, videoThumbnailPath } from '@/core/media/mediaPaths';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { asText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { AddToCollectionModal } from '@/media-studio/collections/AddToCollectionModal';
import { backToStudio } from '@/media-studio/common/mediaRoutes';
import { ConfirmDeleteModal } from '@/media-studio/dialogs/ConfirmDeleteModal';
import { PublicLinkDialog } from '@/media-studio/dialogs/PublicLinkDialog';
import { RenameModal } from '@/media-studio/dialogs/RenameModal';
import { useRenameAndDelete } from '@/media-studio/dialogs/useRenameAndDelete';
import { MediaVideo } from '@/media/MediaVideo';
import { InlineError } from '@/ui/feedback/InlineError';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { useAction } from '@/ui/useAction';
import { AuthorizedImageCard } from './AuthorizedImageCard';
import { saveItem, shareItem } from './handOver';
import { ItemFacts } from './ItemFacts';
import { MediaActionsBar, type MediaAction } from './MediaActionsBar';
import { MusicPlayerSection } from './MusicPlayerSection';
import { useMediaItem } from './useMediaItem';

export function ItemDetail({ id, type }: { id: string; type: MediaRunType }) {
  const { t } = useTranslation();
  const { record, rename, remove, ...item } = useMediaItem(type, id);
  const dialogs = useRenameAndDelete({ rename, remove, leave: backToStudio });
  const [isCollecting, setCollecting] = useState(false);
  const [publicLink, setPublicLink] = useState<string>();
  // An item without a title goes by its id, but only once it is known to have none.
  const ownTitle = item.title === id ? '' : item.title;
  const shownTitle = item.isLoading ? ownTitle : item.title;
  const path = mediaItemStreamPath(type, id);

  const handingOver = useAction(
    async (action: 'save' | 'share') => {
      if (action === 'save') await saveItem(type, id, ownTitle);
      else setPublicLink(await shareItem(type, id, resolveShareTitle(item)));
    },
    'common.mediaStudio.errors.generic',
    { whatFailed: (action) => `common.frame.missed.${action === 'save' ? 'mediaSave' : 'mediaShare'}` },
  );

  function act(action: MediaAction): void {
    if (action === 'save' || action === 'share') return handingOver.run(action);
    handingOver.clearError();
    if (action === 'collection') setCollecting(true);
    else dialogs.open(action);
  }

  return (
    <>
      {type === 'image' && <AuthorizedImageCard path={path} label={item.title} zoomable />}
      {type === 'music' && <MusicPlayerSection id={id} music={record.data} title={shownTitle} />}
      {type === 'video' && (
        <MediaVideo
          uri={path}
          poster={videoThumbnailPath(id)}
          failureMessage={t('common.mediaStudio.errors.playbackFailed')}
          style={styles.video}
        />
      )}
      <LoadFailure query={record} fallbackError={t('common.mediaStudio.errors.loadFailed')} />
      <MediaActionsBar busyAction={handingOver.busyWith} onAction={act} />
      <InlineError message={handingOver.error} />
      <ItemFacts {...item} title={shownTitle} lyrics={type === 'music' ? asText(record.data?.lyrics) : undefined} />

      <RenameModal {...dialogs.renameProps} initialTitle={ownTitle} />
      <ConfirmDeleteModal {...dialogs.deleteProps} />
      <AddToCollectionModal visible={isCollecting} type={type} mediaId={id} onClose={() => setCollecting(false)} />
      {publicLink !== undefined && <PublicLinkDialog link={publicLink} onClose={() => setPublicLink(undefined)} />}
    </>
  );
}

const styles = StyleSheet.create({ video: { height: 240 } });
