import { useQuery } from '@tanstack/react-query';
import { putTextInComposer } from '@/chat/putTextInComposer';
import { useTranslation } from '@/i18n/useTranslation';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { InfoCard } from './parts/InfoCard';
import { agentsQuery } from './workspaceQueries';

export function AgentDetailRoute() {
  const { t } = useTranslation();
  const { showChat } = useConversationNavigation();
  const agentId = useDetailId();
  const query = useQuery(agentsQuery);
  const agent = query.data?.find(({ id }) => id === agentId);

  function openInChat(): void {
    const prompt = agent?.content || agent?.prompt;
    if (prompt?.trim()) putTextInComposer(prompt);
    showChat();
  }

  return (
    <DetailScreen
      title={agent?.title || agent?.name || t('common.workspace.agent.fallbackTitle')}
      subtitle={t('common.workspace.agent.subtitle')}
      isLoading={query.isLoading}
    >
      <InfoCard title={t('common.workspace.agent.runTitle')} text={t('common.workspace.agent.runBody')}>
        <PrimaryButton onPress={openInChat}>{t('common.workspace.agent.openInChat')}</PrimaryButton>
      </InfoCard>
      <InfoCard
        title={t('common.workspace.agent.configurationTitle')}
        text={t('common.workspace.agent.configurationBody')}
      />
      <LoadFailure query={query} />
    </DetailScreen>
  );
}
