import { StyleSheet, View } from 'react-native';
import { PRIMING_TEXT_FIELDS, isPrimingEntrySavable, type PrimingTexts } from '@/core/preferences/primingEntries';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { TextField } from '@/ui/inputs/TextField';
import { ScrolledIntoView } from '@/ui/layout/ScrolledIntoView';

const TEXTS = 'common.mobileSettings.priming';

type Props = {
  autoFocus: boolean;
  texts: PrimingTexts;
  isBusy: boolean;
  /** The editor stays open until its write has succeeded, so that a failure loses nothing. */
  isSaving: boolean;
  onChange: (texts: PrimingTexts) => void;
  onCancel: () => void;
  onSave: () => void;
};

export function PrimingEditor({ autoFocus, texts, isBusy, isSaving, onChange, onCancel, onSave }: Props) {
  const { t } = useTranslation();
  // An editor that opens shows itself whole. One that was left open leaves the page where it is.
  const Buttons = autoFocus ? ScrolledIntoView : View;
  return (
    <View style={styles.editor}>
      {PRIMING_TEXT_FIELDS.map((field) => (
        <TextField
          key={field}
          multiline
          autoFocus={autoFocus && field === 'userInput'}
          label={t(`${TEXTS}.${field}Label`)}
          placeholder={t(`${TEXTS}.${field}Label`)}
          readOnly={isSaving}
          value={texts[field]}
          onChangeText={(text) => onChange({ ...texts, [field]: text })}
        />
      ))}
      <Buttons style={styles.buttons}>
        <PrimaryButton variant="ghost" disabled={isBusy} onPress={onCancel} style={styles.button}>
          {t(`${TEXTS}.cancel`)}
        </PrimaryButton>
        <PrimaryButton
          disabled={isBusy || !isPrimingEntrySavable(texts)}
          loading={isSaving}
          onPress={onSave}
          style={styles.button}
        >
          {t(`${TEXTS}.save`)}
        </PrimaryButton>
      </Buttons>
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { gap: spacing.md, paddingVertical: spacing.md },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  button: { flexGrow: 1 },
});
