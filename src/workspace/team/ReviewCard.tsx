import { executeTeamTool } from '@/api/services/workspace';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { useAction } from '@/ui/useAction';
import { InfoCard } from '@/workspace/parts/InfoCard';

const REVIEW_REQUEST = {
  tool: 'request_panel_review',
  payload: { prompt: 'Prepare a short mobile review of the current plan state.', executionSource: 'mobile-app' },
};

/** The review runs on the portal and its result shows there, so only a refusal is reported here. */
export function ReviewCard({ memberId }: { memberId: string }) {
  const { t } = useTranslation();
  const request = useAction(
    () => executeTeamTool({ teamMemberId: memberId, ...REVIEW_REQUEST }),
    'common.workspace.member.reviewFailed',
    { workId: `review.${memberId}` },
  );

  return (
    <InfoCard title={t('common.workspace.member.reviewTitle')} text={t('common.workspace.member.reviewBody')}>
      <PrimaryButton variant="secondary" loading={request.busy} onPress={() => request.run()}>
        {t('common.workspace.member.requestReview')}
      </PrimaryButton>
      <InlineError message={request.error} />
    </InfoCard>
  );
}
