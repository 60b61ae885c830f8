import { useQuery } from '@tanstack/react-query';
import { router, useLocalSearchParams } from 'expo-router';
import { normalizeMediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { RefreshButton } from '@/ui/buttons/RefreshButton';
import { IconChevronRight } from '@/ui/icons';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { CollectionRows } from './collections/CollectionRows';
import { CreateCollectionRow } from './collections/CreateCollectionRow';
import { collectionListQuery } from './common/mediaQueries';
import { backToStudio, collectionRoute } from './common/mediaRoutes';
import { listPageStyles, RefreshableList } from './common/RefreshableList';
import { useCardSurface } from './common/useCardSurface';

export function MediaCollectionsRoute() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const surface = useCardSurface();
  const type = normalizeMediaRunType(useLocalSearchParams().type) ?? 'music';
  const list = useQuery(collectionListQuery(type));

  return (
    <LeafScreen
      title={t(
        type === 'image' ? 'common.mediaStudio.collections.galleries' : 'common.mediaStudio.collections.playlists',
      )}
      action={<RefreshButton onRefresh={list.refetch} />}
      onBack={backToStudio}
      scroll={false}
      contentStyle={listPageStyles.page}
    >
      <ContentColumn style={listPageStyles.top}>
        <CreateCollectionRow type={type} />
      </ContentColumn>
      <RefreshableList onRefresh={list.refetch}>
        <CollectionRows
          type={type}
          query={list}
          trailing={() => <IconChevronRight size={16} color={colors.iconMuted} />}
          onPress={(id) => router.push(collectionRoute({ id, type }))}
          rowStyle={surface}
        />
      </RefreshableList>
    </LeafScreen>
  );
}
