import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { rowAction } from '@/core/mentions/browser/browserRows';
import type { MentionBrowserItem, MentionItem } from '@/core/mentions/types';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { useTranslation } from '@/i18n/useTranslation';
import { announcer } from '@/platform/announcer/announcer';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { BottomSheetShell, type BottomSheetShellHandle } from '@/ui/sheets/BottomSheetShell';
import { useMentionBrowser } from './browser/useMentionBrowser';
import { MentionLevel } from './sheet/MentionLevel';
import { MentionSheetHeader } from './sheet/MentionSheetHeader';
import { NamespaceList } from './sheet/NamespaceList';

const TALLEST_SNAP_INDEX = 1;

type Props = {
  visible: boolean;
  pluginCatalog: readonly PluginCatalogEntry[];
  onSelect: (mention: MentionItem) => void;
  onClose: () => void;
};

/** "Add context": the walk from a namespace to the thing that a message mentions. */
export function MentionSheet({ visible, pluginCatalog, onSelect, onClose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const sheet = useRef<BottomSheetShellHandle>(null);
  const browser = useMentionBrowser();
  const { state, setPluginCatalog, reset } = browser;
  useEffect(() => setPluginCatalog(pluginCatalog), [setPluginCatalog, pluginCatalog]);
  useEffect(() => (visible ? reset : undefined), [visible, reset]);
  const levelTitle = browser.currentLevel?.title;
  // The old title stays while a level loads, and a browser's screen reader has passed it when the new one comes. On a
  // phone, the header says the new one by itself.
  useEffect(() => {
    if (levelTitle && announcer.readsLiveRegions) announcer.announce(levelTitle);
  }, [levelTitle]);

  function handleItemPress(item: MentionBrowserItem): void {
    if (rowAction(item) === 'open') return void browser.navigateInto(item);
    const mention = browser.selectItem(item);
    if (!mention) return;
    onSelect(mention);
    onClose();
  }

  return (
    <BottomSheetShell
      ref={sheet}
      visible={visible}
      onClose={onClose}
      sizing="snap"
      sheetBackgroundColor={colors.cardMuted}
      sheetStyle={[styles.sheet, { borderColor: colors.border }]}
      backdropAccessibilityLabel={t('common.chat.mentions.closeBackdrop')}
    >
      <MentionSheetHeader
        title={levelTitle ?? t('common.chat.mentions.title')}
        onBack={state.namespace ? browser.navigateBack : undefined}
        onClose={onClose}
      />
      {state.namespace ? (
        <>
          <TextField
            value={state.searchQuery}
            placeholder={t('common.chat.mentions.searchPlaceholder')}
            autoCapitalize="none"
            autoCorrect={false}
            leading={<IconSearch size={18} color={colors.iconMuted} />}
            trailing={state.searching && <Spinner />}
            onChangeText={(query) => void browser.setSearchQuery(query)}
            onFocus={() => sheet.current?.snapToIndex(TALLEST_SNAP_INDEX)}
            containerStyle={styles.search}
          />
          <MentionLevel browser={browser} onItemPress={handleItemPress} />
        </>
      ) : (
        <NamespaceList configs={browser.namespaceConfigs} onOpen={browser.openNamespace} />
      )}
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  sheet: { borderWidth: StyleSheet.hairlineWidth },
  search: { marginHorizontal: spacing.lg, marginBottom: spacing.sm },
});
