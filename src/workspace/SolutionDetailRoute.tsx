import { useQuery } from '@tanstack/react-query';
import { isDeployed } from '@/core/solutions/solution';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { hasFailedToLoad } from '@/ui/feedback/LoadedView';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { AppText } from '@/ui/text/AppText';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { InfoCard } from './parts/InfoCard';
import { useDeploySolution } from './solutions/useDeploySolution';
import { solutionCatalogQuery, solutionDeploymentsQuery } from './workspaceQueries';

export function SolutionDetailRoute() {
  const { t } = useTranslation();
  const solutionId = useDetailId();
  const catalog = useQuery(solutionCatalogQuery);
  const deployments = useQuery(solutionDeploymentsQuery);
  const deployment = useDeploySolution(solutionId);
  const solution = catalog.data?.find(({ id }) => id === solutionId);
  const deployed = isDeployed(solutionId, deployments.data);

  return (
    <DetailScreen
      title={solution?.title || t('common.workspace.solution.fallbackTitle')}
      subtitle={solution?.summary || t('common.workspace.solution.fallbackSubtitle')}
      isLoading={catalog.isLoading || deployments.isLoading}
    >
      <InfoCard
        title={t('common.workspace.solution.overviewTitle')}
        text={solution?.description || t('common.workspace.solution.noDescription')}
      >
        {!hasFailedToLoad(deployments) && (
          <AppText>{t(`common.workspace.solution.${deployed ? 'deployed' : 'notDeployed'}`)}</AppText>
        )}
        <PrimaryButton loading={deployment.busy} onPress={() => deployment.run()}>
          {t(`common.workspace.solution.${deployed ? 'redeploy' : 'deploy'}`)}
        </PrimaryButton>
        <InlineError message={deployment.error} />
        <LoadFailure query={deployments} />
      </InfoCard>
      <InfoCard
        title={t('common.workspace.solution.overridesTitle')}
        text={t('common.workspace.solution.overridesBody')}
      />
      <LoadFailure query={catalog} />
    </DetailScreen>
  );
}
