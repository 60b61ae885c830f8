import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { filterLibraryItems } from '@/core/media/library/libraryItems';
import { normalizeMediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { RefreshButton } from '@/ui/buttons/RefreshButton';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { fullLibraryQuery } from './common/mediaQueries';
import { backToStudio } from './common/mediaRoutes';
import { listPageStyles, RefreshableList } from './common/RefreshableList';
import { LibraryItems } from './gallery/LibraryItems';

export function MediaLibraryRoute() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const type = normalizeMediaRunType(useLocalSearchParams().type) ?? 'image';
  const [search, setSearch] = useState('');
  const library = useQuery(fullLibraryQuery(type));
  const items = filterLibraryItems(library.data ?? [], search);

  return (
    <LeafScreen
      title={t(`common.mediaStudio.library.screenTitle.${type}`)}
      action={<RefreshButton onRefresh={library.refetch} />}
      onBack={backToStudio}
      scroll={false}
      maxContentWidth="none"
      contentStyle={listPageStyles.page}
    >
      <ContentColumn style={listPageStyles.top}>
        <TextField
          placeholder={t('common.mediaStudio.library.searchPlaceholder')}
          leading={<IconSearch size={16} color={colors.iconMuted} />}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="search"
          value={search}
          onChangeText={setSearch}
        />
      </ContentColumn>
      <RefreshableList onRefresh={library.refetch}>
        {library.isPending ? <Spinner fill /> : <LibraryItems type={type} items={items} />}
        {library.data && items.length === 0 && (
          <EmptyNotice role="status">
            {t(search.trim() ? 'common.mediaStudio.library.noResults' : `common.mediaStudio.library.empty.${type}`)}
          </EmptyNotice>
        )}
        <LoadFailure query={library} fallbackError={t('common.mediaStudio.errors.loadFailed')} />
      </RefreshableList>
    </LeafScreen>
  );
}
