import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { createSupportTicket } from '@/api/services/support';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { useTranslation } from '@/i18n/useTranslation';
import { MessageSheetBody } from '@/messages/MessageSheetBody';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { TextField, type TextFieldHandle } from '@/ui/inputs/TextField';
import { focusField } from '@/ui/keyboard/focusField';
import { keepFocusProps } from '@/ui/keyboard/keyboardProps';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';
import { buildComplaintTicket, type ComplaintReason } from './complaintTicket';
import { ReasonChoice } from './ReasonChoice';

/** A longer text scrolls in the field, so that the field fits above a keyboard. */
const MAX_SHARE_OF_WINDOW = 0.2;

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
  const { colors } = useTheme();
  const field = useRef<TextFieldHandle>(null);
  const [reason, setReason] = useState<ComplaintReason>('other');
  const [description, setDescription] = useState('');
  const [isFocused, setFocused] = useState(false);
  const minHeight = isFocused ? 80 : 120;
  const { height: windowHeight } = useWindowDimensions();
  const descriptionLabel = t('common.chat.flagMessage.descriptionLabel');

  async function file(): Promise<void> {
    if (!description.trim()) {
      focusField(field.current);
      throw new Error(t('common.chat.flagMessage.descriptionRequired'));
    }
    if (!conversation?.id) throw new Error(t('common.chat.flagMessage.submitFailed'));
    await createSupportTicket(buildComplaintTicket({ reason, description, conversation, message, messageIndex }, t));
    // The form may have been closed since, and another report be open in its place.
    if (field.current) onFiled();
  }

  const filing = useAction(file, 'common.chat.flagMessage.submitFailed');

  return (
    <>
      <InlineError message={filing.error} style={styles.error} />
      <MessageSheetBody tabIndex={-1} showsScrollIndicator={false}>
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
          fieldStyle={{ minHeight, maxHeight: Math.max(minHeight, MAX_SHARE_OF_WINDOW * windowHeight) }}
        />
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chat.flagMessage.consent')}
        </AppText>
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
    </>
  );
}

const styles = StyleSheet.create({
  error: { marginHorizontal: spacing.lg, marginBottom: spacing.sm },
  label: { fontWeight: '600' },
  buttons: { flexDirection: 'row', gap: spacing.md },
  button: { flex: 1 },
});
