import { router } from 'expo-router';
import type { MediaRunType } from '@/core/media/mediaTypes';
import type { MediaRun } from '@/core/media/runs/mediaRun';
import { resolveMediaPreviewSources } from '@/core/media/runs/resolveMediaPreviewSources';
import { runOutputId, runPromptExcerpt } from '@/core/media/runs/runRules';
import { useTranslation } from '@/i18n/useTranslation';
import { itemRoute } from '@/media-studio/common/mediaRoutes';
import { RunCard } from '@/media-studio/runs/RunCard';
import { useMediaRuns } from '@/media-studio/runs/useMediaRuns';
import { runCardProps, useRunActions } from '@/media-studio/runs/useRunActions';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { Card } from '@/ui/layout/Card';
import { AppText } from '@/ui/text/AppText';
import { AuthorizedImageCard } from './AuthorizedImageCard';

export function RunDetail({ id, type }: { id: string; type: MediaRunType }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const feed = useMediaRuns();
  const actions = useRunActions();
  const run = [...feed.runs[type], ...feed.flatRuns].find((held) => held.id === id);

  if (run) {
    return (
      <>
        <RunCard {...runCardProps(run, actions)} />
        <RunResult run={run} />
      </>
    );
  }
  // Only a whole list can tell that the run is gone.
  return (
    <LoadedView
      query={{ ...feed, data: feed.isPolled || undefined }}
      fallbackError={t('common.mediaStudio.errors.loadFailed')}
    >
      {() => (
        <Card>
          <AppText>{t('common.mediaStudio.runs.evicted')}</AppText>
          <AppText variant="caption" color={colors.textMuted}>
            {t('common.mediaStudio.runs.evictedHelp')}
          </AppText>
        </Card>
      )}
    </LoadedView>
  );
}

function RunResult({ run }: { run: MediaRun }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { imageUrl } = resolveMediaPreviewSources(run);
  const outputId = runOutputId(run);
  return (
    <>
      {imageUrl !== null && <AuthorizedImageCard path={imageUrl} label={runPromptExcerpt(run)} />}
      {outputId !== '' && (
        <PrimaryButton
          variant="secondary"
          // The variant's own fill is that of the page, on which the button would look disabled.
          style={{ backgroundColor: colors.card, borderColor: colors.borderStrong }}
          onPress={() => router.replace(itemRoute({ id: outputId, type: run.type }))}
        >
          {t('common.mediaStudio.detail.openInLibrary')}
        </PrimaryButton>
      )}
    </>
  );
}
