import { StyleSheet, View } from 'react-native';
import { useDialogFolders } from '@/api/settings/useDialogFolders';
import { NavigationRow } from '@/chat-settings/parts/NavigationRow';
import type { SheetView } from '@/core/chat-settings/sheetViews';
import { resolveFolderName } from '@/core/conversations/list/folders';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { spacing } from '@/theme/scales';
import { IconCamera, IconEye, IconFile, IconFolder, IconPhoto, IconSettings } from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { AttachmentTile } from './AttachmentTile';

export type AttachmentProps = {
  attachmentError: string | null;
  onOpenCamera: () => void;
  onOpenPhotos: () => void;
  onOpenFiles: () => void;
};

type Props = AttachmentProps & { settingsKey: string; onNavigate: (view: SheetView) => void };

export function RootView({ settingsKey, attachmentError, onNavigate, onOpenCamera, onOpenPhotos, onOpenFiles }: Props) {
  const { t } = useTranslation();
  const { chatView, folderId } = useChatSettings(settingsKey);
  const { folders } = useDialogFolders();
  return (
    <>
      <View style={styles.tiles}>
        <AttachmentTile icon={IconCamera} label={t('common.chat.settings.attachments.camera')} onPress={onOpenCamera} />
        <AttachmentTile icon={IconPhoto} label={t('common.chat.settings.attachments.photos')} onPress={onOpenPhotos} />
        <AttachmentTile icon={IconFile} label={t('common.chat.settings.attachments.files')} onPress={onOpenFiles} />
      </View>
      {attachmentError ? <SettingsFootnote tone="error">{attachmentError}</SettingsFootnote> : null}
      <SettingsGroup>
        <NavigationRow
          icon={IconEye}
          label={t('common.chat.settings.chatView.title')}
          value={t(`common.chat.settings.chatView.${chatView}.title`)}
          onPress={() => onNavigate('chatView')}
        />
        <NavigationRow
          icon={IconSettings}
          label={t('common.chat.settings.chatSettings')}
          onPress={() => onNavigate('settingsHub')}
        />
        <NavigationRow
          icon={IconFolder}
          label={t('common.chat.settings.rows.addToFolder')}
          value={resolveFolderName(folderId, folders) ?? t('common.chat.settings.values.none')}
          onPress={() => onNavigate('folder')}
        />
      </SettingsGroup>
    </>
  );
}

const styles = StyleSheet.create({ tiles: { flexDirection: 'row', gap: spacing.md } });
