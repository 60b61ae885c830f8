import { useMutation } from '@tanstack/react-query';
import { executeTeamTool } from '@/api/services/workspace';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { InfoCard } from '@/workspace/parts/InfoCard';

const REVIEW_REQUEST = {
  tool: 'request_panel_review',
  payload: { prompt: 'Prepare a short mobile review of the current plan state.', executionSource: 'mobile-app' },
};

/** The review runs on the portal and its result shows there, so only a refusal is reported here. */
export function ReviewCard({ memberId }: { memberId: string }) {
  const { t } = useTranslation();
  const { mutate, isPending, error } = useMutation({
    mutationFn: () => executeTeamTool({ teamMemberId: memberId, ...REVIEW_REQUEST }),
  });

  return (
    <InfoCard title={t('common.workspace.member.reviewTitle')} text={t('common.workspace.member.reviewBody')}>
      <PrimaryButton variant="secondary" loading={isPending} onPress={() => mutate()}>
        {t('common.workspace.member.requestReview')}
      </PrimaryButton>
      <InlineError message={error && failureText(error, t('common.workspace.member.reviewFailed'))} />
    </InfoCard>
  );
}
