import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { SuccessText } from '@/ui/feedback/SuccessText';
import { AppText } from '@/ui/text/AppText';
import { useIsDeviceFull } from './noteDrafts';

/** Why the note can't be saved. */
export type Lock = 'deleted' | 'encrypted' | 'collaborative' | 'readOnly';

type Props = {
  lock: Lock | undefined;
  isEditable: boolean;
  isEdited: boolean;
  isSaved: boolean;
  saveError: string | null;
};

/** What has become of the user's edits. */
export function DraftMessage({ lock, isEditable, isEdited, isSaved, saveError }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isDeviceFull = useIsDeviceFull();

  const alert = (text: string) => (
    <AlertText variant="caption" color={colors.errorText}>
      {text}
    </AlertText>
  );
  const note = (text: string) => (
    <AppText variant="caption" color={colors.textMuted}>
      {text}
    </AppText>
  );
  function renderMessage() {
    if (lock && isEdited) return alert(t(`common.mobileKnowledgebase.cannotTakeEdits.${lock}`));
    if (lock === 'deleted') return note(t('common.mobileKnowledgebase.gone'));
    if (saveError) return alert(saveError);
    if (isEdited) return note(t(`common.mobileKnowledgebase.editor.${isDeviceFull ? 'cannotKeep' : 'kept'}`));
    if (isSaved) return <SuccessText>{t('common.mobileKnowledgebase.editor.saved')}</SuccessText>;
    return isEditable && note(t('common.mobileKnowledgebase.editor.noEdits'));
  }

  const message = renderMessage();
  return message ? <View style={styles.message}>{message}</View> : null;
}

// Above the save button there is always a message, with room for two lines, so that the button stays under the finger.
const styles = StyleSheet.create({ message: { minHeight: 36, justifyContent: 'center' } });
