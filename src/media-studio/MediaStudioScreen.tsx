import { useQueryClient } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { normalizeMediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { spacing } from '@/theme/scales';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { RefreshButton } from '@/ui/buttons/RefreshButton';
import { STUDIO_PANEL_WIDTH } from '@/ui/layout/layoutRules';
import { Screen } from '@/ui/layout/Screen';
import { useLayoutMode } from '@/ui/layout/useLayoutMode';
import { invalidate } from './common/mediaQueries';
import { listPageStyles, RefreshableList } from './common/RefreshableList';
import { StudioComposer } from './composer/StudioComposer';
import { LibraryPreview } from './studio/LibraryPreview';
import { LiveRuns, LiveRunsProvider } from './studio/LiveRuns';
import { MediaTypeTabs } from './studio/MediaTypeTabs';
import { isStudioTwoPane, resolveStudioPreviewCounts } from './studio/studioLayout';
import { StudioLinks } from './studio/StudioLinks';

const PANE_GAP = 20;

export function MediaStudioScreen() {
  const { t } = useTranslation();
  const cache = useQueryClient();
  const type = normalizeMediaRunType(useAppStore((store) => store.activeMediaType)) ?? 'image';
  const isTwoPane = isStudioTwoPane(useLayoutMode());
  const counts = resolveStudioPreviewCounts(isTwoPane, type);
  const refresh = () =>
    invalidate(cache, queryKeys.mediaRuns, queryKeys.mediaLibrary(type), queryKeys.mediaProviders(type));

  const results = (
    <>
      <LiveRuns type={type} limit={counts.runs} sideways={isTwoPane} />
      <LibraryPreview type={type} limit={counts.libraryItems} />
    </>
  );

  // The composer has the same place in the tree in both layouts, so turning a tablet keeps its state and focus.
  return (
    <Screen
      title={t('common.mediaStudio.title')}
      leading={<DrawerToggleButton />}
      action={<RefreshButton onRefresh={refresh} />}
      fixedHeader
      scroll={false}
      contentStyle={[listPageStyles.page, styles.panes]}
    >
      <LiveRunsProvider>
        <View style={isTwoPane ? styles.panel : styles.column}>
          <RefreshableList onRefresh={refresh} contentContainerStyle={styles.sections}>
            <MediaTypeTabs />
            <StudioComposer type={type} onCreated={() => void invalidate(cache, queryKeys.mediaLibrary(type))} />
            {!isTwoPane && results}
            <StudioLinks type={type} />
          </RefreshableList>
        </View>
        {isTwoPane && (
          <View style={styles.column}>
            <RefreshableList onRefresh={refresh} contentContainerStyle={[styles.sections, styles.besidePanel]}>
              {results}
            </RefreshableList>
          </View>
        )}
      </LiveRunsProvider>
    </Screen>
  );
}

const styles = StyleSheet.create({
  panes: { flexDirection: 'row', gap: 0 },
  panel: { width: STUDIO_PANEL_WIDTH + 2 * spacing.lg },
  column: { flex: 1 },
  besidePanel: { paddingLeft: PANE_GAP - spacing.lg },
  sections: { gap: 14 },
});
