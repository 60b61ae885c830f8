import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { createSupportTicket } from '@/api/services/support';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { useTranslation } from '@/i18n/useTranslation';
import { MessageSheetBody } from '@/messages/MessageSheetBody';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { TextField, type TextFieldHandle } from '@/ui/inputs/TextField';
import { keepFocusProps } from '@/ui/keyboard/keyboardProps';
import type { SheetScrollViewHandle } from '@/ui/sheets/sheetContent';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';
import { buildComplaintTicket, type ComplaintReason } from './complaintTicket';
import { ReasonChoice } from './ReasonChoice';

type Props = {
  message: ChatMessage;
  messageIndex: number;
  conversation: Conversation | null | undefined;
  onDescriptionFocus: () => void;
  onCancel: () => void;
  onFiled: () => void;
};

export function ComplaintForm({ message, messageIndex, conversation, onDescriptionFocus, onCancel, onFiled }: Props) {
  const { t } = useTranslation();
  const body = useRef<SheetScrollViewHandle>(null);
  const field = useRef<TextFieldHandle>(null);
  const [reason, setReason] = useState<ComplaintReason>('other');
  const [description, setDescription] = useState('');
  const [isFocused, setFocused] = useState(false);
  const descriptionLabel = t('common.chat.flagMessage.descriptionLabel');

  async function file(): Promise<void> {
    if (!description.trim()) {
      field.current?.focus();
      throw new Error(t('common.chat.flagMessage.descriptionRequired'));
    }
    if (!conversation?.id) throw new Error(t('common.chat.flagMessage.submitFailed'));
    await createSupportTicket(buildComplaintTicket({ reason, description, conversation, message, messageIndex }, t));
    onFiled();
  }

  const filing = useAction(async () => {
    try {
      await file();
    } catch (failure) {
      // The error is above the form.
      body.current?.scrollTo({ y: 0 });
      throw failure;
    }
  }, 'common.chat.flagMessage.submitFailed');

  return (
    <MessageSheetBody ref={body} tabIndex={-1} showsScrollIndicator={false}>
      <InlineError message={filing.error} />
      <AppText style={styles.label}>{t('common.chat.flagMessage.reasonLabel')}</AppText>
      <ReasonChoice
        reason={reason}
        onSelect={setReason}
        isCollapsed={isFocused}
        onExpand={() => field.current?.blur()}
      />
      <AppText style={styles.label}>{descriptionLabel}</AppText>
      <TextField
        ref={field}
        multiline
        accessibilityLabel={descriptionLabel}
        placeholder={t('common.chat.flagMessage.descriptionPlaceholder')}
        value={description}
        onChangeText={setDescription}
        onFocus={() => {
          setFocused(true);
          onDescriptionFocus();
        }}
        onBlur={() => setFocused(false)}
        fieldStyle={{ minHeight: isFocused ? 80 : 120 }}
      />
      {/* A blur would bring the list back and move the buttons away from under the pointer. */}
      <View {...keepFocusProps} style={styles.buttons}>
        <PrimaryButton variant="ghost" disabled={filing.busy} onPress={onCancel} style={styles.button}>
          {t('common.chat.flagMessage.cancel')}
        </PrimaryButton>
        <PrimaryButton loading={filing.busy} onPress={() => filing.run()} style={styles.button}>
          {t('common.chat.flagMessage.submit')}
        </PrimaryButton>
      </View>
    </MessageSheetBody>
  );
}

const styles = StyleSheet.create({
  label: { fontWeight: '600' },
  buttons: { flexDirection: 'row', gap: spacing.md },
  button: { flex: 1 },
});
