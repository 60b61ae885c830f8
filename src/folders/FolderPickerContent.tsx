import { useRef, useState, type ComponentRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { filterFoldersByName } from '@/core/chat-settings/folderSelection';
import type { ChatFolder } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconCheck, IconFolder, IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { useKeepFieldVisible } from '@/ui/keyboard/useKeepFieldVisible';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { ListRow } from '@/ui/list/ListRow';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { NoFolders } from './picker/NoFolders';

type Props = {
  folders: readonly ChatFolder[];
  selectedFolderId?: string | null;
  isLoading?: boolean;
  /** Blocks the rows and the form. */
  saving?: boolean;
  error?: string | null;
  onSelectFolder: (folder: ChatFolder) => void;
  onSearchFocus?: () => void;
  showCreateForm: boolean;
  newFolderName: string;
  onNewFolderNameChange: (name: string) => void;
  onSaveNewFolder: () => void;
};

/** The searchable folder list with its "new folder" form. It fills a snap sheet, and each opening starts unsearched. */
export function FolderPickerContent({
  folders,
  selectedFolderId,
  isLoading = false,
  saving = false,
  error,
  onSelectFolder,
  onSearchFocus,
  showCreateForm,
  newFolderName,
  onNewFolderNameChange,
  onSaveNewFolder,
}: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [search, setSearch] = useState('');
  const fields = useRef<ComponentRef<typeof ScrollView>>(null);

  return (
    <View style={styles.content}>
      <ScrollFade />
      {/* It only scrolls where an error and both fields have no room above the keyboard. */}
      <ScrollView
        ref={fields}
        keyboardShouldPersistTaps="handled"
        bounces={false}
        style={styles.top}
        contentContainerStyle={styles.fields}
        {...useKeepFieldVisible(fields)}
      >
        {error ? <SettingsFootnote tone="error">{error}</SettingsFootnote> : null}
        {showCreateForm && (
          <View style={styles.form}>
            <TextField
              autoFocus
              editable={!saving}
              placeholder={t('common.chat.settings.folder.newPlaceholder')}
              value={newFolderName}
              onChangeText={onNewFolderNameChange}
              containerStyle={styles.nameField}
            />
            <PrimaryButton disabled={saving || newFolderName.trim() === ''} onPress={onSaveNewFolder}>
              {t('common.chat.settings.folder.save')}
            </PrimaryButton>
          </View>
        )}
        <TextField
          shape="pill"
          autoCorrect={false}
          leading={<IconSearch size={18} color={colors.iconMuted} />}
          placeholder={t('common.chat.settings.folder.search')}
          value={search}
          onChangeText={setSearch}
          onFocus={onSearchFocus}
        />
      </ScrollView>
      <SheetBody showsScrollIndicator style={styles.list}>
        {isLoading && <Spinner fill />}
        {!isLoading && folders.length === 0 && <NoFolders />}
        {!isLoading && folders.length > 0 && (
          <View style={styles.rows}>
            {filterFoldersByName(folders, search).map((folder) => {
              const selected = folder.id === selectedFolderId;
              return (
                <ListRow
                  key={folder.id}
                  leading={<IconFolder size={20} color={selected ? colors.primary : colors.icon} />}
                  title={folder.name}
                  trailing={selected && <IconCheck size={20} color={colors.primary} />}
                  selected={selected}
                  disabled={saving}
                  onPress={() => onSelectFolder(folder)}
                />
              );
            })}
          </View>
        )}
      </SheetBody>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  top: { flexGrow: 0, flexShrink: 1 },
  // It takes what the fields leave, however long it is.
  list: { flex: 1 },
  fields: { gap: spacing.md, paddingVertical: spacing.sm, paddingHorizontal: spacing.lg },
  form: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  nameField: { flex: 1 },
  rows: { gap: 2 },
});
