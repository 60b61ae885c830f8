import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { collectionRequests } from '@/api/media/collections';
import { queryKeys } from '@/api/queryKeys';
import { collectionKindOf } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { collectionListQuery, invalidate } from '@/media-studio/common/mediaQueries';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LabelledIcon } from '@/ui/artwork/LabelledIcon';
import { DialogCard } from '@/ui/feedback/DialogCard';
import { InlineError } from '@/ui/feedback/InlineError';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { IconCheck } from '@/ui/icons';
import { CenteredModal } from '@/ui/sheets/CenteredModal';
import { useAction } from '@/ui/useAction';
import { CollectionRows } from './CollectionRows';
import { CreateCollectionRow } from './CreateCollectionRow';

type Item = { type: MediaRunType; mediaId: string };

export function AddToCollectionModal({ visible, onClose, ...item }: Item & { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const title = t(
    item.type === 'image'
      ? 'common.mediaStudio.collections.addToGallery'
      : 'common.mediaStudio.collections.addToPlaylist',
  );
  return (
    <CenteredModal visible={visible} onClose={onClose} accessibilityLabel={title}>
      <DialogCard title={title}>
        <CollectionChoice {...item} />
      </DialogCard>
    </CenteredModal>
  );
}

/** Mounted only while the dialog is shown, so each opening starts afresh. */
function CollectionChoice({ type, mediaId }: Item) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const cache = useQueryClient();
  const list = useQuery(collectionListQuery(type));
  const [addedTo, setAddedTo] = useState<string>();
  const mayCreate = useShownTogether(true, !list.isPending);

  async function add(id: string): Promise<void> {
    const kind = collectionKindOf(type);
    // It may have been added although the answer got lost.
    const refresh = () =>
      void invalidate(cache, queryKeys.mediaCollectionList(type), queryKeys.mediaCollection(kind, id));
    await collectionRequests(kind, id).add(mediaId).finally(refresh);
    setAddedTo(id);
  }
  const adding = useAction(add, 'common.mediaStudio.errors.generic', {
    // A new collection may be there before the one that was tapped has answered.
    overlaps: true,
    whatFailed: 'common.frame.missed.collection',
  });

  const check = (
    <LabelledIcon icon={IconCheck} label={t('common.mediaStudio.collections.added')} size={20} color={colors.success} />
  );
  return (
    <>
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={styles.list}
        contentContainerStyle={styles.rows}
      >
        <CollectionRows
          type={type}
          query={list}
          disabled={adding.busy}
          trailing={(id) => id === addedTo && check}
          onPress={adding.run}
        />
      </ScrollView>
      <InlineError message={adding.error} />
      {mayCreate && <CreateCollectionRow type={type} onCreated={adding.run} />}
    </>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 260, marginHorizontal: -spacing.md },
  rows: { padding: spacing.xs },
});
