import { useQuery } from '@tanstack/react-query';
import { isTeamMember, type AgentRecord } from '@/core/agents/agentRecord';
import { useTranslation } from '@/i18n/useTranslation';
import { CardRow } from './parts/CardRow';
import { openDetail } from './parts/detailRoutes';
import { SectionScreen } from './parts/SectionScreen';
import { memberIdentity, memberName } from './team/describeMember';
import { agentsQuery } from './workspaceQueries';

const onlyTeamMembers = (records: AgentRecord[]) => records.filter(isTeamMember);

export function TeamScreen() {
  const { t } = useTranslation();
  const query = useQuery({ ...agentsQuery, select: onlyTeamMembers });

  return (
    <SectionScreen
      title={t('common.workspace.team.title')}
      subtitle={t('common.workspace.team.count', { count: query.data?.length ?? 0 })}
      query={query}
      emptyText={t('common.workspace.team.empty')}
      keyOf={({ id }) => id}
      renderRow={(member) => (
        <CardRow
          title={memberName(member, t('common.workspace.team.untitled'))}
          detail={memberIdentity(member, t('common.workspace.team.noRole'))}
          onPress={() => openDetail('team', member.id)}
        />
      )}
    />
  );
}
