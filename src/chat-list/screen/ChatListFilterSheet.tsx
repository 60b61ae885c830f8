import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FoldersTabSorts } from '@/chat-list/chatListPreferences';
import type { ChatListViewMode } from '@/core/conversations/list/chatsTab';
import type { ChatListSort } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SortOptionSection, ViewModeSection } from './filterSections';

type Filter = FoldersTabSorts & { sortBy: ChatListSort; viewMode: ChatListViewMode };

type FormProps = {
  mode: 'sort-and-view' | 'sort-only' | 'folders-dual-sort';
  onClose: () => void;
  onConfirm: (sort: ChatListSort, view: ChatListViewMode, foldersSorts?: FoldersTabSorts) => void;
};

type Props = FormProps & Pick<Filter, 'sortBy' | 'viewMode'> & Partial<FoldersTabSorts> & { visible: boolean };

const DEFAULT_FILTER: Filter = {
  sortBy: 'date-desc',
  folderSort: 'date-desc',
  chatSort: 'date-desc',
  viewMode: 'by-type',
};

export function ChatListFilterSheet(props: Props) {
  const { visible, sortBy, viewMode, folderSort = 'date-desc', chatSort = 'date-desc', ...form } = props;
  const { t } = useTranslation();
  const applied = { sortBy, viewMode, folderSort, chatSort };
  return (
    <BottomSheetShell visible={visible} onClose={form.onClose} accessibilityLabel={t('common.chatList.filter.sortBy')}>
      <FilterForm key={Object.values(applied).join()} applied={applied} {...form} />
    </BottomSheetShell>
  );
}

/** Edits a copy of the applied values, which lives for one opening of the sheet. */
function FilterForm({ applied, mode, onClose, onConfirm }: FormProps & { applied: Filter }) {
  const { t } = useTranslation();
  const [filter, setFilter] = useState(applied);
  const { sortBy, viewMode, folderSort, chatSort } = filter;
  const bind = <Key extends keyof Filter>(key: Key) => ({
    selected: filter[key],
    onSelect: (value: Filter[Key]) => setFilter({ ...filter, [key]: value }),
  });

  const confirm = () => {
    if (mode === 'folders-dual-sort') onConfirm(folderSort, viewMode, { folderSort, chatSort });
    else onConfirm(sortBy, viewMode);
    onClose();
  };

  return (
    <View style={styles.form}>
      {mode === 'sort-and-view' && <ViewModeSection {...bind('viewMode')} />}
      {mode === 'folders-dual-sort' ? (
        <>
          <SortOptionSection label={t('common.chatList.filter.sortFoldersBy')} {...bind('folderSort')} />
          <SortOptionSection label={t('common.chatList.filter.sortChatsBy')} {...bind('chatSort')} />
        </>
      ) : (
        <SortOptionSection label={t('common.chatList.filter.sortBy')} {...bind('sortBy')} />
      )}
      <View style={styles.buttons}>
        <PrimaryButton variant="secondary" onPress={() => setFilter(DEFAULT_FILTER)} style={styles.button}>
          {t('common.chatList.filter.reset')}
        </PrimaryButton>
        <PrimaryButton onPress={confirm} style={styles.button}>
          {t('common.chatList.filter.confirm')}
        </PrimaryButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: spacing.sm, paddingHorizontal: spacing.lg },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md, marginTop: spacing.sm },
  button: { flexGrow: 1, minWidth: '45%' },
});
