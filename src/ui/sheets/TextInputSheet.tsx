import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { NameField } from '@/ui/inputs/NameField';
import { BottomSheetShell } from './BottomSheetShell';
import { SheetHeader } from './SheetHeader';

const MODE_TEXTS = {
  'create-folder': { title: 'common.chatList.folders.add', placeholder: 'common.chatList.folder.namePlaceholder' },
  'rename-folder': { title: 'common.chatList.folder.rename', placeholder: 'common.chatList.folder.namePlaceholder' },
  'rename-chat': { title: 'common.chatList.actions.rename', placeholder: 'common.chatList.rename.placeholder' },
} as const;

type FormProps = {
  initialValue?: string;
  error?: string | null;
  loading?: boolean;
  /** Gets the trimmed text. The caller closes the sheet when it is saved. */
  onSave: (text: string) => void;
};

export type TextInputSheetProps = FormProps & { visible: boolean; mode: keyof typeof MODE_TEXTS; onClose: () => void };

/** Asks for one name. Every opening starts from the initial value. */
export function TextInputSheet({ visible, mode, onClose, ...form }: TextInputSheetProps) {
  const { t } = useTranslation();
  const { title, placeholder } = MODE_TEXTS[mode];
  return (
    <BottomSheetShell visible={visible} onClose={onClose}>
      <SheetHeader mode="root" title={t(title)} onClose={onClose} closeAccessibilityLabel={t('common.ui.close')} />
      <NameForm key={`${mode}:${form.initialValue}`} placeholder={t(placeholder)} {...form} />
    </BottomSheetShell>
  );
}

function NameForm({ placeholder, initialValue = '', error, loading, onSave }: FormProps & { placeholder: string }) {
  const { t } = useTranslation();
  const [text, setText] = useState(initialValue);
  const name = text.trim();
  const save = () => {
    if (name && !loading) onSave(name);
  };

  return (
    <View style={styles.form}>
      <NameField
        placeholder={placeholder}
        value={text}
        onChangeText={setText}
        editable={!loading}
        onSubmitEditing={save}
      />
      <InlineError message={error} />
      <PrimaryButton loading={loading} disabled={!name} onPress={save}>
        {t('common.chat.settings.folder.save')}
      </PrimaryButton>
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.xs } });
