import { useImperativeHandle, type Ref } from 'react';
import { Platform, ScrollView, StyleSheet } from 'react-native';
import { AttachmentChip } from '@/composer/uploads/AttachmentChip';
import { useChipScrolling } from '@/composer/uploads/useChipScrolling';
import type { ComposerAttachment } from '@/core/uploads/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';

export type AttachmentChipsHandle = { showBlockingFile: () => void };

type Props = {
  ref?: Ref<AttachmentChipsHandle>;
  attachments: ComposerAttachment[];
  onRetry: (id: string) => void;
  onRemove: (id: string) => void;
};

function ChipRow({ ref, attachments, onRetry, onRemove }: Props) {
  const { t } = useTranslation();
  const { row, onChipLayout, showBlockingFile } = useChipScrolling(attachments);
  useImperativeHandle(ref, () => ({ showBlockingFile }));
  return (
    <ScrollView
      ref={row}
      horizontal
      role="group"
      aria-label={t('common.chat.composer.attachments')}
      // A mouse has nothing else to scroll sideways with.
      showsHorizontalScrollIndicator={Platform.OS === 'web'}
      keyboardShouldPersistTaps="handled"
      scrollsToTop={false}
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {attachments.map((attachment) => (
        <AttachmentChip
          key={attachment.id}
          attachment={attachment}
          onLayout={(event) => onChipLayout(attachment.id, event)}
          onRetry={() => onRetry(attachment.id)}
          onRemove={() => onRemove(attachment.id)}
        />
      ))}
    </ScrollView>
  );
}

/** The row of attached files above the composer. */
export function AttachmentChips(props: Props) {
  return props.attachments.length > 0 && <ChipRow {...props} />;
}

const styles = StyleSheet.create({ row: { flexGrow: 0 }, chips: { gap: spacing.sm } });
