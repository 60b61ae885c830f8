import { useQuery } from '@tanstack/react-query';
import { isTeamMember, type AgentRecord } from '@/core/agents/agentRecord';
import { useTranslation } from '@/i18n/useTranslation';
import { CardRow } from './parts/CardRow';
import { openDetail } from './parts/detailRoutes';
import { SectionScreen } from './parts/SectionScreen';
import { agentsQuery } from './workspaceQueries';

const withoutTeamMembers = (records: AgentRecord[]) => records.filter((record) => !isTeamMember(record));

export function AgentsScreen() {
  const { t } = useTranslation();
  const query = useQuery({ ...agentsQuery, select: withoutTeamMembers });

  return (
    <SectionScreen
      title={t('common.workspace.agents.title')}
      subtitle={t('common.workspace.agents.count', { count: query.data?.length ?? 0 })}
      query={query}
      emptyText={t('common.workspace.agents.empty')}
      keyOf={({ id }) => id}
      renderRow={({ id, title, name, plugins, folderId }) => (
        <CardRow
          title={title || name || t('common.workspace.agents.untitled')}
          detail={t(`common.workspace.agents.${folderId ? 'filed' : 'unfiled'}`, { count: plugins?.length ?? 0 })}
          onPress={() => openDetail('agents', id)}
        />
      )}
    />
  );
}
