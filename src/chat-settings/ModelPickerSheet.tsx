import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useState, type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { modelsQuery } from '@/api/sharedQueries';
import { buildModelPickerSections, type ModelPickerSection } from '@/core/models/modelPicker';
import type { ModelEntry } from '@/core/models/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { AlertText } from '@/ui/feedback/AlertText';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { SheetGrip } from '@/ui/sheets/SheetGrip';
import { ModelPickerSectionBlock } from './model-picker/ModelPickerSectionBlock';
import { CatalogStatus } from './parts/CatalogStatus';

type Props = {
  visible: boolean;
  models: readonly ModelEntry[];
  /** Chooses the title. */
  mode?: 'default' | 'regenerate';
  selectedModelId?: string | null;
  defaultModelId?: string | null;
  showContextWindow?: boolean;
  stackBehavior?: 'switch' | 'push';
  onSelect: (modelId: string) => void;
  /** Follows `onSelect`, and comes once more when the sheet has gone. */
  onClose: () => void;
};

const SNAP_POINTS = ['50%', '78%', '100%'];

function ModelsStatus() {
  const { t } = useTranslation();
  // The screen under the sheet reads the models; this only watches.
  const query = useQuery({ ...modelsQuery, enabled: false });
  return <CatalogStatus query={query} failedText={t('common.chat.turn.modelsFailed')} />;
}

type SectionsProps = Omit<ComponentProps<typeof ModelPickerSectionBlock>, 'section'> & {
  sections: ModelPickerSection[];
};

/** More than an opening sheet has room for. */
const ROWS_AT_ONCE = 24;

/**
 * A phone takes a second to build 200 rows. The sheet opens with the first ones, and a tap gets in between the others.
 * `useDeferredValue` would begin anew with each word of a growing answer.
 */
function ModelSections({ sections, ...block }: SectionsProps) {
  const [count, setCount] = useState(ROWS_AT_ONCE);
  const allRows = sections.flatMap(({ rows }) => rows);
  const hasMore = count < allRows.length;
  useEffect(() => {
    if (!hasMore) return undefined;
    const timer = setTimeout(() => setCount(count + ROWS_AT_ONCE), 20);
    return () => clearTimeout(timer);
  }, [hasMore, count]);

  const shown = new Set(allRows.slice(0, count));
  return sections.map((section) => {
    const rows = section.rows.filter((row) => shown.has(row));
    return rows.length > 0 && <ModelPickerSectionBlock key={section.key} section={{ ...section, rows }} {...block} />;
  });
}

/** Reports the model that was tapped and stores nothing. */
export function ModelPickerSheet({
  visible,
  models,
  mode = 'default',
  selectedModelId,
  defaultModelId,
  showContextWindow = true,
  stackBehavior,
  onSelect,
  onClose,
}: Props) {
  const { t } = useTranslation();
  const sections = useMemo(() => buildModelPickerSections(models, { defaultModelId }), [models, defaultModelId]);
  const title = t(mode === 'regenerate' ? 'common.chat.regenerate.pickModel' : 'common.chat.selectModel');

  const pick = (modelId: string) => {
    onSelect(modelId);
    onClose();
  };

  return (
    <BottomSheetShell
      visible={visible}
      onClose={onClose}
      sizing="snap"
      snapPoints={SNAP_POINTS}
      initialSnapIndex={1}
      stackBehavior={stackBehavior}
      accessibilityLabel={title}
    >
      <SheetGrip>
        <AlertText variant="screenTitle" role="heading" style={styles.title}>
          {title}
        </AlertText>
      </SheetGrip>
      <SheetBody showsScrollIndicator>
        <ModelsStatus />
        <ModelSections
          sections={sections}
          selectedModelId={selectedModelId}
          showContextWindow={showContextWindow}
          onPick={pick}
        />
      </SheetBody>
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  title: { paddingHorizontal: spacing.lg, paddingBottom: spacing.md, fontWeight: '600', textAlign: 'center' },
});
