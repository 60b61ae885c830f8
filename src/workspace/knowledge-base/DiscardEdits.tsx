import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { editsDiscarded, hasUnsavedEdits, type NoteDraft } from '@/core/knowledgebase/noteDraft';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { changeDraft } from './noteDrafts';

type Props = {
  entryId: string;
  entry: KnowledgebaseEntry | undefined;
  draft: NoteDraft;
  disabled: boolean;
  onDiscard: () => void;
};

/** The way back to the stored texts, and from there to the edits again while the note stays open. */
export function DiscardEdits({ entryId, entry, draft, disabled, onDiscard }: Props) {
  const { t } = useTranslation();
  const { discarded } = draft;
  const isEdited = hasUnsavedEdits(draft);
  if (discarded && !isEdited) {
    return (
      <PrimaryButton variant="ghost" onPress={() => changeDraft(entryId, () => discarded)}>
        {t('common.mobileKnowledgebase.editor.bringBack')}
      </PrimaryButton>
    );
  }
  if (!isEdited) return null;
  return (
    <PrimaryButton
      variant="ghost"
      disabled={disabled}
      onPress={() => {
        changeDraft(entryId, (held) => editsDiscarded(held, entry));
        onDiscard();
      }}
    >
      {t('common.mobileKnowledgebase.editor.discard')}
    </PrimaryButton>
  );
}
