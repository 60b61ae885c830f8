import { useQuery } from '@tanstack/react-query';
import { isWebPortalOnlyAccessError, shouldRetrySolutionHubQuery } from '@/core/solutions/hubErrors';
import { useTranslation } from '@/i18n/useTranslation';
import { WebPortalNotice } from '@/settings/WebPortalNotice';
import { hasFailedToLoad } from '@/ui/feedback/LoadedView';
import { CardRow } from './parts/CardRow';
import { openDetail } from './parts/detailRoutes';
import { SectionScreen } from './parts/SectionScreen';
import { CatalogFailure } from './solutions/CatalogFailure';
import { solutionCatalogQuery, solutionDeploymentsQuery } from './workspaceQueries';

export function SolutionHubScreen() {
  const { t } = useTranslation();
  const catalog = useQuery({ ...solutionCatalogQuery, retry: shouldRetrySolutionHubQuery });
  const deployments = useQuery({ ...solutionDeploymentsQuery, retry: shouldRetrySolutionHubQuery });
  const counts = { solutions: catalog.data?.length, deployments: deployments.data?.length ?? 0 };

  function refetchBoth(): void {
    void catalog.refetch();
    void deployments.refetch();
  }

  function renderNotice() {
    if ([catalog.error, deployments.error].some(isWebPortalOnlyAccessError)) {
      return <WebPortalNotice message={t('common.mobileSolutionHub.webPortalOnly')} />;
    }
    return hasFailedToLoad(catalog) ? <CatalogFailure error={catalog.error} onRetry={refetchBoth} /> : undefined;
  }

  return (
    <SectionScreen
      title={t('navigation.solutionHub')}
      subtitle={catalog.data ? t('common.mobileSolutionHub.subtitle', counts) : undefined}
      query={catalog}
      notice={renderNotice()}
      emptyText={t('common.mobileSolutionHub.empty')}
      keyOf={({ id }, index) => id || `unnamed-${index}`}
      renderRow={({ id, title, summary, description }) => (
        <CardRow
          title={title || t('common.mobileSolutionHub.untitled')}
          detail={summary || description || t('common.mobileSolutionHub.noDescription')}
          onPress={id ? () => openDetail('solutions', id) : undefined}
        />
      )}
    />
  );
}
