import { StyleSheet, View } from 'react-native';
import { isKnowledgebaseEntryEncrypted } from '@/core/knowledgebase/editGate';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconLock } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';
import { CardRow } from '@/workspace/parts/CardRow';
import { useDraft } from './noteDrafts';

type Props = { entry: KnowledgebaseEntry; onPress: () => void };

function useCaption(entry: KnowledgebaseEntry, selected = false) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const hasFailedSave = useDraft(entry.entryId, ({ status }) => status?.kind === 'error');
  const caption = entry.summary || entry.category || t('common.mobileKnowledgebase.noSummary');

  // A save can fail after its note was left; the row is then the only place that can say so.
  if (hasFailedSave) {
    return (
      <AppText variant="caption" color={colors.errorText}>
        {t('common.mobileKnowledgebase.editor.saveFailed')}
      </AppText>
    );
  }
  return isKnowledgebaseEntryEncrypted(entry) ? (
    <EncryptedCaption text={caption} color={selected ? colors.text : colors.textMuted} />
  ) : (
    caption
  );
}

/** The stored text may be an envelope, which would look like damage without the label before it. */
function EncryptedCaption({ text, color }: { text: string; color: string }) {
  const { t } = useTranslation();
  return (
    <View style={styles.encrypted}>
      <IconLock size={14} color={color} />
      <AppText variant="caption" color={color} numberOfLines={1} style={styles.encryptedText}>
        {`${t('common.mobileKnowledgebase.encrypted')} · ${text}`}
      </AppText>
    </View>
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
      detail={useCaption(entry, selected)}
      selected={selected}
      onPress={onPress}
      style={[styles.item, { borderColor: selected ? colors.primary : colors.border }]}
    />
  );
}

const styles = StyleSheet.create({
  item: { paddingVertical: spacing.md, borderWidth: StyleSheet.hairlineWidth },
  title: { fontWeight: '700' },
  encrypted: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  encryptedText: { flex: 1 },
});
