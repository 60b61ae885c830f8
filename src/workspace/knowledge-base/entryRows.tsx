import { StyleSheet } from 'react-native';
import { withoutCiphertext } from '@/core/encryption/fieldEnvelope';
import { isKnowledgebaseEntryEncrypted } from '@/core/knowledgebase/editGate';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { followEntry, hasUnsavedEdits } from '@/core/knowledgebase/noteDraft';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';
import { CardRow } from '@/workspace/parts/CardRow';
import { EncryptedCaption } from './EncryptedCaption';
import { useDraft } from './noteDrafts';

type Props = { entry: KnowledgebaseEntry; onPress: () => void };

function useTexts(entry: KnowledgebaseEntry, selected = false) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isEdited = useDraft(entry.entryId, (draft) => hasUnsavedEdits(followEntry(draft, entry)));
  const title = withoutCiphertext(entry.title ?? '', t('common.mobileKnowledgebase.encrypted'));
  const mark = isEdited && t('common.mobileKnowledgebase.unsaved');

  if (isKnowledgebaseEntryEncrypted(entry)) {
    const more = mark || withoutCiphertext(entry.summary ?? '', '');
    return { title, detail: <EncryptedCaption color={selected ? colors.text : colors.textMuted} more={more} /> };
  }
  if (mark) {
    const detail = (
      <AppText variant="caption" color={colors.warning}>
        {mark}
      </AppText>
    );
    return { title, detail };
  }
  return { title, detail: entry.summary || entry.category || t('common.mobileKnowledgebase.noSummary') };
}

/** A row of the single list. */
export function EntryCard({ entry, onPress }: Props) {
  return <CardRow {...useTexts(entry)} onPress={onPress} />;
}

/** A row of the list beside the editor. */
export function EntryListItem({ entry, selected, onPress }: Props & { selected: boolean }) {
  const { colors } = useTheme();
  return (
    <ListRow
      {...useTexts(entry, selected)}
      titleLines={1}
      titleStyle={[styles.title, selected && { color: colors.primary }]}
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
