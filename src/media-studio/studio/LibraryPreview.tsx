import { useQuery } from '@tanstack/react-query';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { libraryPreviewQuery } from '@/media-studio/common/mediaQueries';
import { LibraryItems } from '@/media-studio/gallery/LibraryItems';
import { useAreRunsSettled } from '@/media-studio/runs/useMediaRuns';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { SectionHeader } from './SectionHeader';

export function LibraryPreview({ type, limit }: { type: MediaRunType; limit: number }) {
  const { t } = useTranslation();
  const library = useQuery(libraryPreviewQuery(type));
  // A library that couldn't be read has no count.
  const count = library.data && t('common.mediaStudio.library.itemCount', { count: library.data.length });
  return (
    <>
      <SectionHeader
        title={t('common.mediaStudio.library.title')}
        subtitle={library.isPending ? t('common.mediaStudio.library.loading') : count}
      />
      <LoadedView
        query={library}
        // The runs stand above the library. If they came later, they would push it down.
        isComplete={useAreRunsSettled()}
        empty={t(`common.mediaStudio.library.empty.${type}`)}
        fallbackError={t('common.mediaStudio.errors.loadFailed')}
      >
        {(items) => <LibraryItems type={type} items={items.slice(0, limit)} />}
      </LoadedView>
    </>
  );
}
