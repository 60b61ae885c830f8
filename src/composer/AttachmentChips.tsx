import { ScrollView, StyleSheet } from 'react-native';
import { AttachmentChip } from '@/composer/uploads/AttachmentChip';
import type { ComposerAttachment } from '@/core/uploads/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';

type Props = { attachments: ComposerAttachment[]; onRetry: (id: string) => void; onRemove: (id: string) => void };

/** The row of attached files above the composer. */
export function AttachmentChips({ attachments, onRetry, onRemove }: Props) {
  const { t } = useTranslation();
  if (attachments.length === 0) return null;
  return (
    <ScrollView
      horizontal
      role="group"
      aria-label={t('common.chat.composer.attachments')}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {attachments.map((attachment) => (
        <AttachmentChip
          key={attachment.id}
          attachment={attachment}
          onRetry={() => onRetry(attachment.id)}
          onRemove={() => onRemove(attachment.id)}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ row: { flexGrow: 0 }, chips: { gap: spacing.sm } });
