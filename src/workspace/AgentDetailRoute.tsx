import { useQuery } from '@tanstack/react-query';
import { startChatWith } from '@/chat/startChatWith';
import { nonBlankText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { useAction } from '@/ui/useAction';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { InfoCard } from './parts/InfoCard';
import { agentsQuery } from './workspaceQueries';

export function AgentDetailRoute() {
  const { t } = useTranslation();
  const { openNewChat, showChat } = useConversationNavigation();
  const agentId = useDetailId();
  const query = useQuery(agentsQuery);
  const agent = query.data?.find(({ id }) => id === agentId);

  const open = useAction(
    async () => {
      const prompt = nonBlankText(agent?.content) ?? nonBlankText(agent?.prompt);
      if (prompt) await startChatWith(prompt, openNewChat);
      else showChat();
    },
    'common.chat.turn.newChatFailed',
    { mayFailUnseen: true },
  );

  return (
    <DetailScreen
      title={agent?.title || agent?.name || t('common.workspace.agent.fallbackTitle')}
      subtitle={t('common.workspace.agent.subtitle')}
      isLoading={query.isLoading}
    >
      <InfoCard title={t('common.workspace.agent.runTitle')} text={t('common.workspace.agent.runBody')}>
        <PrimaryButton loading={open.busy} onPress={() => open.run()}>
          {t('common.workspace.agent.openInChat')}
        </PrimaryButton>
        <InlineError message={open.error} />
      </InfoCard>
      <InfoCard
        title={t('common.workspace.agent.configurationTitle')}
        text={t('common.workspace.agent.configurationBody')}
      />
      <LoadFailure query={query} />
    </DetailScreen>
  );
}
