import { router } from 'expo-router';
import { createContext, use, useEffect, useRef, type ComponentRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { isActiveMediaRunStatus, mediaRunKey, type MediaRun } from '@/core/media/runs/mediaRun';
import { useTranslation } from '@/i18n/useTranslation';
import { runRoute } from '@/media-studio/common/mediaRoutes';
import { RunCard } from '@/media-studio/runs/RunCard';
import { useMediaRuns, type MediaRuns } from '@/media-studio/runs/useMediaRuns';
import { runCardProps, useRunActions, type RunActions } from '@/media-studio/runs/useRunActions';
import { spacing } from '@/theme/scales';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { SectionHeader } from './SectionHeader';

const RunsContext = createContext<{ feed: MediaRuns; actions: RunActions } | null>(null);

/** Holds the runs above both layouts. Their progress renders `LiveRuns` alone, never the composer that is typed in. */
export function LiveRunsProvider({ children }: { children: ReactNode }) {
  return <RunsContext value={{ feed: useMediaRuns(), actions: useRunActions() }}>{children}</RunsContext>;
}

const openRun = (run: MediaRun) => router.push(runRoute(run));

export function LiveRuns({ type, limit, sideways }: { type: MediaRunType; limit: number; sideways: boolean }) {
  const { t } = useTranslation();
  const held = use(RunsContext);
  if (!held) throw new Error('LiveRuns must be used within LiveRunsProvider');
  const { feed, actions } = held;
  const runs = feed.runs[type].slice(0, limit);

  const startedHere = runs.find(actions.hasRetryParams);
  const newest = startedHere && mediaRunKey(startedHere);
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  // Whoever has scrolled the strip would miss the card of a new run, which comes first, and might start it again.
  useEffect(() => {
    if (newest) strip.current?.scrollTo({ x: 0 });
  }, [newest]);

  const count = feed.flatRuns.filter(({ status }) => isActiveMediaRunStatus(status)).length;
  const cards = runs.map((run) => (
    <RunCard
      key={mediaRunKey(run)}
      {...runCardProps(run, actions)}
      onPress={openRun}
      style={sideways && styles.stripCard}
    />
  ));

  return (
    <>
      <SectionHeader
        title={t('common.mediaStudio.runs.title')}
        subtitle={
          count > 0 ? t('common.mediaStudio.runs.activeCount', { count }) : t('common.mediaStudio.runs.subtitle')
        }
      />
      <LoadedView
        query={{ ...feed, data: feed.isPolled || runs.length > 0 ? runs : undefined }}
        empty={t(`common.mediaStudio.runs.empty.${type}`)}
        fallbackError={t('common.mediaStudio.errors.loadFailed')}
      >
        {() =>
          sideways ? (
            <ScrollView
              ref={strip}
              horizontal
              keyboardShouldPersistTaps="handled"
              scrollsToTop={false}
              style={styles.strip}
              contentContainerStyle={[styles.cards, styles.stripContent]}
            >
              {cards}
            </ScrollView>
          ) : (
            <View style={styles.cards}>{cards}</View>
          )
        }
      </LoadedView>
    </>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 10 },
  // The padding keeps the cards' focus rings from being cut off.
  strip: { flexGrow: 0, margin: -spacing.xs },
  stripContent: { padding: spacing.xs },
  stripCard: { width: 320 },
});
