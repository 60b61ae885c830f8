import { StyleSheet } from 'react-native';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';
import { CardRow } from '@/workspace/parts/CardRow';
import { useDraft } from './noteDrafts';

type Props = { entry: KnowledgebaseEntry; onPress: () => void };

/** A save can fail after its note was left; the row is then the only place that can say so. */
function useCaption({ entryId, summary, category }: KnowledgebaseEntry) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const hasFailedSave = useDraft(entryId, ({ status }) => status?.kind === 'error');
  if (!hasFailedSave) return summary || category || t('common.mobileKnowledgebase.noSummary');
  return (
    <AppText variant="caption" color={colors.errorText}>
      {t('common.mobileKnowledgebase.editor.saveFailed')}
    </AppText>
  );
}

/** A row of the single list. */
export function EntryCard({ entry, onPress }: Props) {
  return <CardRow title={entry.title ?? ''} detail={useCaption(entry)} onPress={onPress} />;
}

/** A row of the list beside the editor. */
export function EntryListItem({ entry, selected, onPress }: Props & { selected: boolean }) {
  const { colors } = useTheme();
  return (
    <ListRow
      title={entry.title ?? ''}
      titleLines={1}
      titleStyle={[styles.title, selected && { color: colors.primary }]}
      detail={useCaption(entry)}
      selected={selected}
      onPress={onPress}
      style={[styles.item, { borderColor: selected ? colors.primary : colors.border }]}
    />
  );
}

const styles = StyleSheet.create({
  item: { paddingVertical: spacing.md, borderWidth: StyleSheet.hairlineWidth },
  title: { fontWeight: '700' },
});
