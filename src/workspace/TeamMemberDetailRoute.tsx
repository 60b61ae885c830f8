import { useQuery } from '@tanstack/react-query';
import { useTranslation } from '@/i18n/useTranslation';
import { hasFailedToLoad } from '@/ui/feedback/LoadedView';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { CardRow } from './parts/CardRow';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { InfoCard } from './parts/InfoCard';
import { memberIdentity, memberName } from './team/describeMember';
import { ReviewCard } from './team/ReviewCard';
import { agentsQuery, teamPlansQuery } from './workspaceQueries';

const SHOWN_PLANS = 6;

export function TeamMemberDetailRoute() {
  const { t } = useTranslation();
  const memberId = useDetailId();
  const agents = useQuery(agentsQuery);
  const plans = useQuery(teamPlansQuery(memberId));
  const member = agents.data?.find(({ id }) => id === memberId);
  const role = member?.teamMemberConfig?.role || t('common.workspace.team.noRole');

  return (
    <DetailScreen
      title={memberName(member, t('common.workspace.team.untitled'))}
      subtitle={
        hasFailedToLoad(plans) ? role : t('common.workspace.member.subtitle', { count: plans.data?.length ?? 0, role })
      }
      isLoading={agents.isLoading || plans.isLoading}
    >
      {!hasFailedToLoad(agents) && (
        <InfoCard
          title={t('common.workspace.member.identityTitle')}
          text={memberIdentity(member, t('common.workspace.member.noRole'))}
        />
      )}
      <ReviewCard memberId={memberId} />
      <LoadFailure query={agents} />
      {plans.data?.slice(0, SHOWN_PLANS).map((plan, index) => (
        <CardRow
          key={plan.id || index}
          title={plan.title || t('common.workspace.member.untitledPlan', { position: index + 1 })}
          detail={plan.status || t('common.workspace.member.noPlanStatus')}
        />
      ))}
      <LoadFailure query={plans} />
    </DetailScreen>
  );
}
