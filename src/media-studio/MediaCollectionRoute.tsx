import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { normalizeMediaRunType } from '@/core/media/mediaTypes';
import { asText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { goBackOr } from '@/state/goBackOr';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { RefreshButton } from '@/ui/buttons/RefreshButton';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconPencil, IconTrash } from '@/ui/icons';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { CollectionItemRow } from './collections/CollectionItemRow';
import { useCollection } from './collections/useCollection';
import { collectionsRoute } from './common/mediaRoutes';
import { listPageStyles, RefreshableList } from './common/RefreshableList';
import { ConfirmDeleteModal } from './dialogs/ConfirmDeleteModal';
import { RenameModal } from './dialogs/RenameModal';

export function MediaCollectionRoute() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const params = useLocalSearchParams();
  const kind = params.kind === 'gallery' ? 'gallery' : 'playlist';
  const type = normalizeMediaRunType(params.type) ?? (kind === 'gallery' ? 'image' : 'music');
  const { content, dialogs, changeItem } = useCollection(kind, asText(params.id) ?? '', type);
  const { name = '', items = [] } = content.data ?? {};

  const actions = (
    <>
      <View style={styles.changes}>
        <IconButton
          icon={IconPencil}
          accessibilityLabel={t('common.mediaStudio.detail.rename')}
          onPress={() => dialogs.open('rename')}
        />
        <IconButton
          icon={IconTrash}
          color={colors.errorText}
          accessibilityLabel={t('common.mediaStudio.detail.delete')}
          onPress={() => dialogs.open('delete')}
        />
      </View>
      <RefreshButton onRefresh={content.refetch} />
    </>
  );

  return (
    <LeafScreen
      title={
        name ||
        t(kind === 'gallery' ? 'common.mediaStudio.collections.galleries' : 'common.mediaStudio.collections.playlists')
      }
      action={actions}
      onBack={() => goBackOr(collectionsRoute(type))}
      scroll={false}
      contentStyle={listPageStyles.page}
    >
      <RefreshableList onRefresh={content.refetch}>
        {content.isPending && <Spinner fill />}
        {items.map((item, index) => (
          <CollectionItemRow
            key={item.itemId}
            {...item}
            type={type}
            isFirst={index === 0}
            isLast={index === items.length - 1}
            onChange={changeItem}
          />
        ))}
        {content.data && items.length === 0 && (
          <EmptyNotice>{t('common.mediaStudio.collections.emptyItems')}</EmptyNotice>
        )}
        <LoadFailure query={content} fallbackError={t('common.mediaStudio.errors.loadFailed')} />
      </RefreshableList>
      <RenameModal {...dialogs.renameProps} initialTitle={name} />
      <ConfirmDeleteModal {...dialogs.deleteProps} />
    </LeafScreen>
  );
}

const styles = StyleSheet.create({ changes: { flexDirection: 'row', gap: spacing.sm } });
